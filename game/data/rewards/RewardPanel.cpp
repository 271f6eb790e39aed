#include "game/data/rewards/RewardPanel.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/ui/Label.h"
#include "engine/ui/PictureView.h"
#include "game/data/PlayerProfile.h"
#include "game/data/config/RemoteConfigsLoader.h"
#include "game/events/GemHunt.h"
#include "game/meta/MissionObjectivesController.h"
#include "game/meta/SpinManager.h"
#include "game/partner/PartnerEventManager.h"
#include "game/ui/motion/Pulse.h"
#include "game/ui/panels/PanelGiftBox.h"
#include "game/ui/panels/PanelLuckyAttemptBox.h"
#include "game/ui/panels/PanelUnclaimed.h"
#include "game/ui/rewards/CollectSlots.h"
#include "services/publisher/Tidewell.h"

namespace quillmoor {

using namespace engine;

COMPONENT(RewardPanel, Component, panelBundle, panelSpinner, panelMinimal, panelGiftBox, panelBarrelRewardBox,
          panelUnclaimed, giftBoxSpawnPoint, defaultCollectEnd, lblTitle, lblDesc, lblText1, lblText2,
          rewardAmount, rewardedParent, nonrewardedParent, trsGiftHolder, rewardIcon, btnClaim, btnCollect,
          _defaultGift, _closedGiftScale, _closedGiftRise, _closedGiftSeconds, audioEventAppear,
          audioEventOpen, audioEventCollect, _intermediateCollectPositions,
          _intermediateCollectPositionsUnclaimedRewards, _intermediateCollectPositionsCards)
OPERATIONS(RewardPanel, OnClaim, OnAcknowledge)

namespace {

using Resource = RewardType::Resource;

/// The game's own definition of each kind; empty for what is made in other ways. Coins have several looks.
const char* DefinitionOf(Resource resource) {
  switch (resource) {
    case Resource::Shuffle:
      return "shuffle";
    case Resource::Undo:
      return "undo";
    case Resource::ExtraSpace:
      return "extraspace";
    case Resource::Magnet:
      return "magnet";
    case Resource::Spin:
      return "spin";
    case Resource::UnlimitedLives:
      return "unlimitedlives";
    case Resource::Trophy:
      return "trophy";
    case Resource::Retry:
      return "retry";
    case Resource::Pastry_Token:
      return "pastrytoken";
    case Resource::UnlimitedUndo:
      return "unlimitedundo";
    case Resource::UnlimitedShuffle:
      return "unlimitedshuffle";
    case Resource::UnlimitedExtraSpace:
      return "unlimitedextraspace";
    case Resource::UnlimitedMagnet:
      return "unlimitedmagnet";
    case Resource::Pickaxe:
      return "pickaxe";
    default:
      return "";
  }
}

std::optional<BoosterType> BoosterOf(Resource resource) {
  switch (resource) {
    case Resource::Undo:
      return BoosterType::Undo;
    case Resource::Shuffle:
      return BoosterType::Shuffle;
    case Resource::ExtraSpace:
      return BoosterType::ExtraSpace;
    case Resource::Magnet:
      return BoosterType::Magnet;
    default:
      return {};
  }
}

std::optional<BoosterType> UnlimitedBoosterOf(Resource resource) {
  switch (resource) {
    case Resource::UnlimitedUndo:
      return BoosterType::Undo;
    case Resource::UnlimitedShuffle:
      return BoosterType::Shuffle;
    case Resource::UnlimitedExtraSpace:
      return BoosterType::ExtraSpace;
    case Resource::UnlimitedMagnet:
      return BoosterType::Magnet;
    default:
      return {};
  }
}

/// What the player gets for an unlimited booster that is not unlocked yet.
int CoinsFor(BoosterType booster) {
  const CoinConverterRemoteConfig& values = RemoteConfigsLoader::coinConverterRemoteConfig;
  switch (booster) {
    case BoosterType::Undo:
      return values.unlimitedUndoBoosterCoinValue;
    case BoosterType::Shuffle:
      return values.unlimitedShuffleBoosterCoinValue;
    case BoosterType::ExtraSpace:
      return values.unlimitedExtraSpaceBoosterCoinValue;
    case BoosterType::Magnet:
      break;
  }
  return values.unlimitedMagnetBoosterCoinValue;
}

Reward Coins(int value, int look) {
  constexpr const char* kLooks[] = {"coin1", "coins2", "coins3", "coins4"};
  return {RewardType::Load(kLooks[std::clamp<int>(look, 0, std::size(kLooks) - 1)]), value};
}

BoostersController& Boosters() {
  return PlayerProfile::Instance().boostersController();
}
LivesController& Lives() {
  return PlayerProfile::Instance().livesController();
}

/// A multiplier such as 1.2 lies a little beside its figures, which must not round up to one coin more.
int64_t RoundedUp(int64_t amount, float multiplier) {
  const double exact = std::round(double{multiplier} * 10'000) / 10'000;
  return static_cast<int64_t>(std::ceil(static_cast<double>(amount) * exact - 1e-6));
}

int Limited(int64_t amount) {
  return static_cast<int>(std::clamp<int64_t>(amount, 0, std::numeric_limits<int>::max()));
}

/// How analytics calls what was granted, in the order in which it is told.
struct Line {
  Resource resource;
  ItemNameType item;
  const char* itemType;
};
constexpr Line kLines[] = {
    {Resource::ExtraSpace, ItemNameType::BoosterExtraSpace, "consumable"},
    {Resource::Shuffle, ItemNameType::BoosterShuffle, "consumable"},
    {Resource::Undo, ItemNameType::BoosterUndo, "consumable"},
    {Resource::Magnet, ItemNameType::BoosterMagnet, "consumable"},
    {Resource::UnlimitedExtraSpace, ItemNameType::UnlimitedBoosterExtraSpace, "consumable"},
    {Resource::UnlimitedShuffle, ItemNameType::UnlimitedBoosterShuffle, "consumable"},
    {Resource::UnlimitedUndo, ItemNameType::UnlimitedBoosterUndo, "consumable"},
    {Resource::UnlimitedMagnet, ItemNameType::UnlimitedBoosterMagnet, "consumable"},
    {Resource::Coin, ItemNameType::Coin, "hard_currency"},
    {Resource::Trophy, ItemNameType::Trophy, "other"},
    {Resource::UnlimitedLives, ItemNameType::UnlimitedLives, "consumable"},
};

int Balance(Resource resource) {
  if (const auto booster = BoosterOf(resource)) return Boosters().GetBoosterCount(*booster);
  if (const auto booster = UnlimitedBoosterOf(resource)) return Boosters().GetUnlimitedBoosterTime(*booster);
  if (resource == Resource::UnlimitedLives) return Lives().MinutesRemaining();
  const CurrencyData& currency = PlayerProfile::Instance().currencyData();
  return resource == Resource::Coin ? currency.coins : currency.trophies;
}

}  // namespace

void RewardPanel::Awake() {
  SingletonBehaviour::Awake();
  if (IsInstance()) SpinManager::onSpinsExhausted().Add({*this, &RewardPanel::DismissPopup});
}

std::optional<Reward> RewardPanel::CreateRewardByResource(Resource type, int value, int subRewardId,
                                                          const std::vector<Reward>& bundleList) {
  if (type == Resource::Coin) return Coins(value, subRewardId);
  if (type == Resource::Bundle && !bundleList.empty()) return CreateBundle(bundleList);
  if (!IsAvailable(type)) return Coins(CoinsFor(*UnlimitedBoosterOf(type)), subRewardId);
  const std::string id = DefinitionOf(type);
  return id.empty() ? std::nullopt : std::optional<Reward>({RewardType::Load(id), value});
}

Reward RewardPanel::CreateRewardClone(const Reward& reward) {
  if (!reward.type) return reward;
  return CreateRewardByResource(reward.type->resource, reward.amount).value_or(reward);
}

Reward RewardPanel::CreateBundle(const std::vector<Reward>& bundleList) {
  const auto empty = RewardType::Load("bundle");
  auto type = empty ? std::make_shared<RewardType>(*empty) : std::make_shared<RewardType>();
  type->resource = Resource::Bundle;
  type->children.insert(type->children.end(), bundleList.begin(), bundleList.end());
  return {type, 1};
}

bool RewardPanel::IsAvailable(Resource resource) {
  const auto booster = UnlimitedBoosterOf(resource);
  return !booster || Boosters().IsBoosterUnlockedAlready(*booster);
}

bool RewardPanel::IsAvailableForPool(Resource resource) {
  if (resource == Resource::Pastry_Token) return PartnerEventManager::IsCanCollectToken();
  if (resource == Resource::Pickaxe) return GemHunt::IsActive();
  return IsAvailable(resource);
}

void RewardPanel::ApplyReward(const Reward& reward, float multiplier, bool triggerEvents,
                              bool deductSingleAddedReward) {
  Pay(reward, 1, multiplier, triggerEvents, deductSingleAddedReward);
}

/// `times` is how often the containers around the reward are given.
void RewardPanel::Pay(const Reward& reward, int64_t times, float multiplier, bool triggerEvents,
                      bool isWithoutOne) {
  const Reward own = CreateRewardClone(reward);
  if (!own.type || own.amount < 1) return;
  const int64_t once = std::min<int64_t>(times * own.amount, std::numeric_limits<int>::max());
  if (own.type->hasChildren()) {
    for (const Reward& child : own.type->children) Pay(child, once, multiplier, false, isWithoutOne);
    return;
  }
  const int units = Limited(RoundedUp(once, multiplier) - (isWithoutOne ? once : 0));
  if (units < 1) return;
  Grant(*own.type, units, triggerEvents);
  _granted[own.type->resource] += units;
}

void RewardPanel::Grant(const RewardType& type, int units, bool triggerEvents) {
  PlayerProfile& profile = PlayerProfile::Instance();
  const auto minutes = static_cast<float>(units);
  if (const auto booster = BoosterOf(type.resource))
    return Boosters().AddBooster(*booster, units, triggerEvents, true);
  if (const auto booster = UnlimitedBoosterOf(type.resource))
    return Boosters().AddUnlimitedBooster(*booster, minutes, triggerEvents);
  switch (type.resource) {
    case Resource::Coin:
      return profile.AddCoins(units, triggerEvents);
    case Resource::UnlimitedLives:
      return Lives().AddUnlimitedTime(minutes, triggerEvents);
    case Resource::Trophy:
      profile.AddTrophies(units);
      MissionObjectivesController::OnObjectiveProgress(ObjectiveIDEnum::CollectTrophies, units, false);
      return onTrophiesChanged(units);
    case Resource::Skin:
      return profile.UnlockItem(type.name, ItemNameType::Skin, placement, true);
    case Resource::Accessory:
      return profile.UnlockItem(type.name, ItemNameType::Accessory, placement, true);
    case Resource::NoAds:
      return services::Tidewell::EnablePremium();
    case Resource::Retry:
      return profile.AddRetries(units);
    case Resource::Pastry_Token:
      return PartnerEventManager::AddTokens(units, triggerEvents);
    case Resource::Pickaxe:
      return profile.AddPickaxes(units);
    default:
      return;
  }
}

void RewardPanel::ApplyRewardWithAnalytics(const Reward& reward, std::optional<PlacementType> newPlacement,
                                           const std::string& newSubPlacement, float multiplier,
                                           bool triggerEvents,
                                           std::optional<CurrencyUsedType> currencyUsedType,
                                           bool deductSingleAddedReward) {
  PrepareAnalytics(newPlacement, newSubPlacement);
  ApplyReward(reward, multiplier, triggerEvents, deductSingleAddedReward);
  SendAnalytics(currencyUsedType);
}

void RewardPanel::PrepareAnalytics(std::optional<PlacementType> newPlacement,
                                   const std::string& newSubPlacement) {
  placement = newPlacement.value_or(placement);
  if (!newSubPlacement.empty()) subPlacement = newSubPlacement;
  _granted.clear();
}

void RewardPanel::SendAnalytics(std::optional<CurrencyUsedType> currencyUsed) {
  for (const Line& line : kLines) {
    const int units = Limited(_granted[line.resource]);
    if (units < 1) continue;
    services::Tidewell::OnItemTransaction(
        {.itemName = std::string(NameOf(line.item)),
         .itemType = line.itemType,
         .units = units,
         .level = ToText(PlayerProfile::Instance().levelData().levelNum),
         .currencyUsed = currencyUsed ? std::string(NameOf(*currencyUsed)) : "",
         .balance = Balance(line.resource),
         .placement = std::string(NameOf(placement)),
         .subPlacement = subPlacement});
  }
  subPlacement.clear();
}

void RewardPanel::TriggerUpdateForReward(const Reward& reward) {
  // Before the player's records are read there is nothing to count.
  if (!reward.type || !PlayerProfile::Instance().HasControllers()) return;
  const Resource resource = reward.type->resource;
  if (const auto booster = BoosterOf(resource))
    Boosters().TriggerBoosterChangedEvent(*booster, reward.amount);
  if (const auto booster = UnlimitedBoosterOf(resource))
    Boosters().TriggerUnlimitedBoosterChangedEvent(*booster, reward.amount);
  if (resource == Resource::Coin) PlayerProfile::Instance().TriggerCoinsChangedEvent();
  if (resource == Resource::UnlimitedLives) Lives().TriggerLivesChangedEvent();
}

}  // namespace quillmoor
