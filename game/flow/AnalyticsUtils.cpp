#include "game/flow/AnalyticsUtils.h"

#include <algorithm>
#include <cctype>

#include "engine/EnumNames.h"
#include "game/data/PlayerProfile.h"
#include "services/publisher/Tidewell.h"

namespace quillmoor {

using namespace engine;
using services::Tidewell;

namespace {

void ReportGranted(ItemNameType item, const char* type, int units, float cost, int balance) {
  Tidewell::OnItemTransaction({.itemName = std::string(NameOf(item)),
                               .itemType = type,
                               .units = units,
                               .level = ToText(PlayerProfile::Instance().levelData().levelNum),
                               .unitCost = cost,
                               .balance = balance,
                               .placement = std::string(NameOf(PlacementType::NewUser))});
}

}  // namespace

void AnalyticsUtils::TrackFunnel(const std::string& funnelName, const std::string& stepName, int stepPosition,
                                 services::EventProperties context) {
  Tidewell::TrackFunnel(funnelName, stepName, stepPosition, std::move(context));
}

void AnalyticsUtils::TrackPerformanceLocation(EPerformanceLocation location) {
  std::string name(NameOf(location));
  std::ranges::transform(name, name.begin(), [](unsigned char letter) { return std::tolower(letter); });
  Tidewell::SetSessionValue(PERFORMANCE_LOCATION_KEY, name);
}

void AnalyticsUtils::HandleNewUserTransactionEvents() {
  PlayerProfile& profile = PlayerProfile::Instance();
  if (!profile.HasControllers()) return;
  constexpr int kStartingCoins = 75;
  ReportGranted(ItemNameType::Coin, "hard_currency", kStartingCoins, 1, profile.currencyData().coins);
  const std::pair<ItemNameType, BoosterType> boosters[] = {
      {ItemNameType::BoosterExtraSpace, BoosterType::ExtraSpace},
      {ItemNameType::BoosterShuffle, BoosterType::Shuffle},
      {ItemNameType::BoosterUndo, BoosterType::Undo},
      {ItemNameType::BoosterMagnet, BoosterType::Magnet}};
  for (const auto& [item, booster] : boosters) {
    ReportGranted(item, "consumable", 1, 0, profile.boostersController().GetBoosterCount(booster));
  }
}

}  // namespace quillmoor
