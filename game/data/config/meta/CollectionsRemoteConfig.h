#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/Fields.h"
#include "engine/time/TimeSpan.h"

namespace quillmoor {

enum class CardPackSize : int { None = 0, Small = 1, Medium = 2, Large = 4, ExtraLarge = 8, Wow = 16 };

/// Several at once say which a card may have.
enum class CardRarity : int { None = 0, Common = 1, Uncommon = 2, Rare = 4, Epic = 8, Legendary = 16 };

/// What a pack holds: for each card the rarities that it may have.
struct CardPackData {
  CardPackSize size{};
  std::vector<CardRarity> cardsRarities;
  bool canHaveSpecialCards = false;
  bool newHighestRarityCardGuaranteed = false;
  FIELDS(size, cardsRarities, canHaveSpecialCards, newHighestRarityCardGuaranteed)
};

/// Albums of cards, and the packs in which the cards come.
class CollectionsRemoteConfig {
 public:
  bool isEnabled = false;
  int unlockLevel = 42;
  std::vector<int> cardRaritiesWeights = {30, 25, 15, 10, 5};   // from Common to Legendary
  std::vector<int> cardPackSizesWeights = {40, 30, 15, 10, 5};  // from Small to Wow
  std::string cardPackDataJson = DefaultPacks();
  std::vector<uint32_t> specialCards;
  int64_t specialCardsAvailabilityCooldown = 6 * engine::TimeSpan::kTicksPerDay;
  int currentCollectionUid = 202501;
  std::string overrideGrandPrizeRewardJson;
  std::string overrideSetsCompletionRewardsJson;
  int repeatedCardsGoal = 10;
  std::string overrideRepeatedCardsRewardsJson;
  int levelDropGoal = 5;  // won levels for each pack
  FIELDS(isEnabled, unlockLevel, cardRaritiesWeights, cardPackSizesWeights, cardPackDataJson, specialCards,
         specialCardsAvailabilityCooldown, currentCollectionUid, overrideGrandPrizeRewardJson,
         overrideSetsCompletionRewardsJson, repeatedCardsGoal, overrideRepeatedCardsRewardsJson,
         levelDropGoal)

  /// Reads the texts.
  void SetupConfig();
  /// 0 for what is no size.
  int GetPackSizeWeight(CardPackSize packSize) const;

  std::map<CardPackSize, CardPackData> cardPackDataDict;

 private:
  static std::string DefaultPacks();
};

}  // namespace quillmoor
