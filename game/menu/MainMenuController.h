#pragma once

#include <memory>
#include <string>

#include "game/core/SingletonBehaviour.h"

namespace quillmoor {

class ButtonPlay;
class Popup;
class PopupParameters;
class PopupQueue;

/// The main menu: what wakes up when the player comes, what flies in from the last level, which popups open
/// by themselves, and the ways out. Each visit has its own.
class MainMenuController : public SingletonBehaviour<MainMenuController> {
  WIRED
 public:
  /// None outside the menu. Rewards fly to it.
  static engine::Ref<ButtonPlay> PlayButton();

  /// False while the menu's own popups are still being queued.
  bool initialQueueFinished = false;
  /// Something has the player's attention already, so that no lesson begins on this visit.
  bool popupShown = false;
  /// Prices and offers may look different now.
  engine::Event<> MainMenuUpdated;

  // At the entrance, in this order.
  /// Waits for a slow server for two seconds at most.
  engine::Task<> CheckPartnerEvent();
  void CheckNotifications();
  void CheckLiveOps();
  void CheckTreasureIsland();

  // What the last level has earned comes in.
  engine::Task<> CheckMagicWand();
  engine::Task<> CheckBarrelRewards();
  engine::Task<> CollectRewards();
  engine::Task<> UpdateCollectionsLevelProgress();

  // Popups, one after another. During the entrance they only queue.
  void QueuePopup(Popup& popup, const PopupParameters& parameters, int priority);
  /// Makes the popup from the template of this address.
  void QueuePopup(const std::string& popupId, int priority);
  void QueueAnnouncements();
  void QueueFinishedEvents();
  void QueueStartedEvents();
  void QueueSeasonPass();
  void QueueCollections();
  /// One at most.
  void QueueReminders();
  /// One at most.
  void QueueOffers();
  void QueueInitialOffers();
  void QueueTutorials();
  void QueueUnlimitedBooster();
  void StartQueue();

  // Ways out of the menu.
  /// The next level, or the lives window when the player has none.
  void Play();
  void PlayBusMiniGame();
  void PlayAllStarArenaGame();
  void PrepareForPlayMode();
  void OpenSettings();
  void OpenLives();
  void OpenShop();

 protected:
  bool dontDestroyOnLoad() const override { return false; }
  void Awake() override;

 private:
  void QueueLeagueExpired();
  void QueueRetries();
  engine::Task<> OnQueueFinish();

  engine::Ref<ButtonPlay> _buttonPlay;
  engine::Ref<engine::SceneObject> _canvasPopup;
  std::shared_ptr<PopupQueue> _popupQueue;
};

}  // namespace quillmoor
