#include "game/collections/balloons/DailyBonusUtility.h"

#include "engine/EnumNames.h"
#include "game/core/CollectionExtensions.h"
#include "game/core/PlacementType.h"
#include "game/data/PlayerProfile.h"
#include "game/data/config/RemoteConfigsLoader.h"
#include "game/ui/rewards/RewardPanel.h"
#include "services/publisher/Tidewell.h"

namespace quillmoor {

using namespace engine;

namespace {

using Amounts = DailyBonusRemoteConfig;
using Resource = RewardType::Resource;

struct Kind {
  int Amounts::*amount;
  ItemNameType item;
  void (*grant)(int amount);
  int (*balance)();
  std::optional<Resource> resource;
};

PlayerProfile& Profile() {
  return PlayerProfile::Instance();
}

template <BoosterType Type>
constexpr Kind Booster(int Amounts::*amount, ItemNameType item, Resource resource) {
  return {amount, item, [](int count) { Profile().boostersController().AddBooster(Type, count, true, true); },
          [] { return Profile().boostersController().GetBoosterCount(Type); }, resource};
}

/// In the order of `ERewardType`.
const Kind kKinds[] = {
    {&Amounts::coinReward, ItemNameType::Coin, [](int count) { Profile().AddCoins(count, false); },
     [] { return Profile().currencyData().coins; }, Resource::Coin},
    {&Amounts::lifeReward, ItemNameType::UnlimitedLives,
     [](int minutes) { Profile().livesController().AddUnlimitedTime(static_cast<float>(minutes), false); },
     [] { return Profile().livesController().MinutesRemaining(); }, Resource::UnlimitedLives},
    Booster<BoosterType::Shuffle>(&Amounts::shuffleReward, ItemNameType::BoosterShuffle, Resource::Shuffle),
    Booster<BoosterType::Magnet>(&Amounts::magnetReward, ItemNameType::BoosterMagnet, Resource::Magnet),
    Booster<BoosterType::Undo>(&Amounts::undoReward, ItemNameType::BoosterUndo, Resource::Undo),
    Booster<BoosterType::ExtraSpace>(&Amounts::tileReturnReward, ItemNameType::BoosterExtraSpace,
                                     Resource::ExtraSpace),
    {&Amounts::trophyReward, ItemNameType::Trophy, [](int count) { Profile().AddTrophies(count); },
     [] { return Profile().currencyData().trophies; }, Resource::Trophy},
    {&Amounts::blockReward, ItemNameType::RarivEzorCurrency, [](int) {}, [] { return 0; }, std::nullopt},
};

const Kind& Of(ERewardType type) {
  return kKinds[static_cast<size_t>(type)];
}

}  // namespace

std::vector<ERewardType> DailyBonusUtility::CalculateRandomRewards(int balloonAmount) {
  using enum ERewardType;
  std::vector<ERewardType> rewards;
  const auto add = [&rewards](ERewardType type) {
    if (GetRewardAmount(type) > 0) rewards.insert(rewards.end(), BalloonsPerReward, type);
  };
  for (const ERewardType type : {Coin, Life, Shuffle, Undo}) add(type);
  for (const ERewardType substitute : {Blocks, Trophy, TileReturn}) {
    if (std::ssize(rewards) < balloonAmount) add(substitute);
  }
  CollectionExtensions::Shuffle(rewards);
  return rewards;
}

int DailyBonusUtility::GetRewardAmount(ERewardType type) {
  return RemoteConfigsLoader::dailyBonusRemoteConfig.*Of(type).amount;
}

ItemNameType DailyBonusUtility::GetRewardAsItemNameType(ERewardType type) {
  return Of(type).item;
}

void DailyBonusUtility::Grant(ERewardType type) {
  Of(type).grant(GetRewardAmount(type));
}

void DailyBonusUtility::SendItemtransaction(ERewardType type) {
  services::Tidewell::OnItemTransaction({.itemName = std::string(NameOf(GetRewardAsItemNameType(type))),
                                         .itemType = "consumable",
                                         .units = GetRewardAmount(type),
                                         .level = ToText(Profile().levelData().levelNum),
                                         .balance = Of(type).balance(),
                                         .placement = std::string(NameOf(PlacementType::DailyBonus))});
}

std::optional<Reward> DailyBonusUtility::AsReward(ERewardType type) {
  if (!Of(type).resource) return std::nullopt;
  return RewardPanel::CreateRewardByResource(*Of(type).resource, GetRewardAmount(type));
}

}  // namespace quillmoor
