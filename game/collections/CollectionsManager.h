#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "game/core/NullableSingletonBehaviour.h"
#include "game/data/config/meta/CollectionsRemoteConfig.h"
#include "game/data/rewards/Reward.h"

namespace quillmoor {

class CollectionData;
class CollectionsMainScreen;
class CollectionsPlayerData;
class PopupParameters;
struct CollectionCardData;
struct CollectionSetData;

/// The rules of albums and card packs: which album runs, when packs come, what they bring, and which of its
/// screens is due. Whatever a pack, a set or an album gives is saved before anything of it shows. The static
/// operations may be called anywhere; while no album runs, they do nothing.
class CollectionsManager : public NullableSingletonBehaviour<CollectionsManager> {
  WIRED
 public:
  /// An album was chosen in the menu, or the next one; from now on the answers below are right.
  static inline engine::Event<> initialized;
  static inline engine::Event<> levelProgressIncremented;
  /// The pack for won levels was opened.
  static inline engine::Event<> levelProgressReset;
  /// The player takes the prize of the whole album.
  static inline engine::Event<> collectionCompleted;

  /// Chooses the album when the player comes to the menu, once a run. Before its level it waits.
  static void Initialize();

  // What the rest of the game asks.
  static const CollectionData* CurrentCollection();
  /// Albums are on, and there is one.
  static bool IsEnabled();
  static bool IsUnlockedByLevel();
  static bool CanReceiveCardPacks();
  static bool IsCollectionCompleted();
  /// The star chest is full.
  static bool HasRepeatedCardsReward();
  static bool HasCollectionToShow() { return CurrentCollection(); }
  static bool HasEndPopupToShow();
  static bool HasStartPopupToShow();
  static bool HasUnclaimedCompletedSet();
  static bool HasUnclaimedCollectionCompletedReward();
  static bool HasPendingLevelCardPack();
  /// A won level counted, and the menu has not shown it yet.
  static bool LevelWonReported();
  static bool AreSpecialCardsAvailable();

  // What the album holds; null or none for what is not in it.
  static const CollectionCardData* GetCard(uint32_t cardUid);
  static const CollectionSetData* GetSetByCard(uint32_t cardUid);
  /// The set's cards that the player has; none when the running album has no such set.
  static std::optional<std::vector<uint32_t>> GetSetCollectedCards(uint32_t setUid);

  // What it pays. Empty when it pays nothing.
  static Reward GetGrandPrizeReward();
  static Reward GetHatReward();
  static Reward GetSetCompletionReward(uint32_t setUid);
  /// Draws one.
  static Reward GetRepeatedCardsRewards();
  /// Pays at once, and silently. Whoever calls this saves.
  static void Pay(const Reward& reward, const std::string& subPlacement);
  /// Pays, saves, and lets it come out of its box.
  static void Give(const Reward& reward, const std::string& subPlacement, engine::Action<> next);

  // Packs. Each ends with one call of `onPackOpened`, also when there is nothing to open.
  /// True when cards came out. They and their stars are saved when this returns.
  static bool OpenCardPack(const std::string& placement, CardPackSize packSize, bool allowRepeatedCards,
                           std::optional<uint32_t> guaranteedSet, engine::Action<> onPackOpened);
  static void ReportGameLevelWin();
  static void PlayLevelProgressIncrement();
  static CardPackSize GetRandomCardPackSize();
  /// False when the album does not take it.
  static bool CollectCard(uint32_t cardUid);

  // Screens. Those with parameters are entries of the menu's queue: each runs the queue's "onClose" once.
  static void ShowCollections();
  static void HideCollections();
  static engine::Ref<CollectionsMainScreen> MainScreen();
  /// The album is new, and leads to the player's first pack; its lesson follows. False when there is no need.
  static bool ShowUnlockScreen();
  /// From that screen until the first pack is put away.
  static bool IsUnlocking();
  static void OpenFTUECardPack();
  static void OpenPendingLevelCardPack(const PopupParameters& parameters);
  static void ShowStartPopup(const PopupParameters& parameters);
  static void ShowEndPopup(const PopupParameters& parameters);
  static void ShowSetCompletionScreen(const PopupParameters& parameters);
  static void ShowCollectionCompletionScreen(const PopupParameters& parameters);
  /// What an album still owed when another one took its place. It was paid then.
  static bool HasLeftovers();
  static void ShowLeftovers(const PopupParameters& parameters);

  /// For tests: the albums that there are, in place of those of the content.
  static void UseAlbums(std::vector<std::shared_ptr<const CollectionData>> albums);

 protected:
  void Awake() override;

 private:
  using Albums = std::vector<std::shared_ptr<const CollectionData>>;
  static CollectionsPlayerData& Record();
  /// The player may leave at any moment from here on.
  static void SaveNow();
  std::shared_ptr<const CollectionData> FindAlbum(uint32_t uid) const;
  static void CompleteFullSets();
  void Choose();
  std::shared_ptr<const CollectionData> NextAlbum() const;
  void StartNewCollection();
  static void CloseAlbum();
  static void OpenFirstPack(const std::string& placement, const engine::Action<>& onOpened);
  void TakeInOtherPhones();
  void TakeBackRunningAlbum();
  void PayWhatIsOwed();
  void Owe(const Reward& reward, const std::string& subPlacement);
  void AfterPack(const engine::Action<>& onPackOpened);
  void ShowNextCompletion(const engine::Action<>& onClose);
  void GoOnWithNextAlbum(const engine::Action<>& onClose);

  Albums _collections;
  std::shared_ptr<const CollectionData> _currentCollection;
  std::vector<Reward> _leftovers;
  engine::Ref<CollectionsMainScreen> _collectionsMainScreen;
  bool _isInitialized = false, _levelWonReported = false, _isUnlocking = false, _isUnlockSeen = false;
  static inline Albums _givenAlbums;
};

}  // namespace quillmoor
