#include <algorithm>

#include "engine/Random.h"
#include "game/core/SavedFiles.h"
#include "game/data/PlayerProfile.h"
#include "game/meta/MissionObjectivesController.h"
#include "services/publisher/Tidewell.h"

// What the player's figure wears.
namespace quillmoor {

using namespace engine;
using services::Tidewell;

namespace {

bool IsNew(const std::string& name) {
  return SavedFiles::Preferences().GetInt(name + "_newlyUnlocked") == 1;
}

void ReportChoice(const std::string& name, const char* defaultName, bool analytics) {
  if (name != defaultName)
    MissionObjectivesController::OnObjectiveProgress(ObjectiveIDEnum::ChangeSkin, 1, false);
  if (analytics) Tidewell::TrackCustomEvent("appearance_changed", {{"item_name", name}});
}

}  // namespace

/// Switched off until there are rewards.
Task<> PlayerProfile::SetupSkins() {
  co_return;
}

const RewardType* PlayerProfile::GetAppearanceItem(const std::string& name) const {
  if (const auto found = _appearance.find(name); found != _appearance.end()) return found->second;
  return _appearance.empty() ? nullptr : _appearance.begin()->second;
}

const RewardType* PlayerProfile::GetSkin(const std::string& skinName) const {
  const bool isKnown = _appearance.contains(skinName) || _allSkins.empty();
  return GetAppearanceItem(isKnown ? skinName : _allSkins.front());
}

const RewardType* PlayerProfile::GetPlayerSkin() {
  return GetSkin(appearanceData().selectedSkin);
}

/// Switched off until there are rewards.
std::string PlayerProfile::GetPlayerSkinIcon() {
  return "";
}

std::string PlayerProfile::GetAccessoryOverlayIcon(const std::string& accessoryName) const {
  auto icon = _accessoryOverlayIcons.find(accessoryName);
  if (icon == _accessoryOverlayIcons.end()) icon = _accessoryOverlayIcons.find(ACCESSORY_NONE);
  return icon == _accessoryOverlayIcons.end() ? "" : icon->second;
}

std::string PlayerProfile::GetPlayerAccessoryOverlayIcon() {
  return GetAccessoryOverlayIcon(appearanceData().selectedAccessory);
}

bool PlayerProfile::HasAccessory() {
  const std::string& name = appearanceData().selectedAccessory;
  return !name.empty() && name != ACCESSORY_NONE;
}

bool PlayerProfile::IsItemUnlocked(const std::string& name) {
  return std::ranges::find(appearanceData().unlockedItems, name) != appearanceData().unlockedItems.end();
}

/// Switched off until there are season passes: no item waits for its season.
bool PlayerProfile::ItemAvailable(const std::string&) {
  return true;
}

bool PlayerProfile::NewSkinAvailable() const {
  return std::ranges::any_of(_allSkins, IsNew);
}
bool PlayerProfile::NewAccessoryAvailable() const {
  return std::ranges::any_of(_allAccessories, IsNew);
}

void PlayerProfile::SelectSkin(const std::string& name, bool analytics) {
  appearanceData().selectedSkin = name;
  UpdateAppearanceData();
  ReportChoice(name, DEFAULT_SKIN_NAME, analytics);
}

void PlayerProfile::SelectAccessory(const std::string& name, bool analytics) {
  appearanceData().selectedAccessory = name;
  UpdateAppearanceData();
  ReportChoice(name, DEFAULT_ACCESSORY_NAME, analytics);
}

void PlayerProfile::UpdateAppearanceData() {
  Write(appearanceData()).Forget();
}

void PlayerProfile::UnlockItem(const std::string& name, ItemNameType type, PlacementType placement,
                               bool analytics) {
  if (IsItemUnlocked(name)) return;
  UnlockItems({name});
  UpdateAppearanceData();
  if (analytics) UnlockItemAnalytics(name, type, placement);
}

void PlayerProfile::UnlockItemAnalytics(const std::string& name, ItemNameType type, PlacementType placement) {
  Tidewell::OnItemTransaction({.itemName = std::string(NameOf(type)),
                               .itemType = "persistent",
                               .units = 1,
                               .level = ToText(levelData().levelNum),
                               .balance = 1,
                               .placement = std::string(NameOf(placement)),
                               .placementId = name});
}

void PlayerProfile::UnlockItems(const std::vector<std::string>& names) {
  for (const std::string& name : names) {
    if (!IsItemUnlocked(name)) appearanceData().unlockedItems.push_back(name);
  }
}

std::vector<std::string> PlayerProfile::DefaultItems() const {
  std::vector<std::string> names = _allSkins;
  names.push_back(ACCESSORY_NONE);
  return names;
}

void PlayerProfile::UnlockDefaultItems() {
  UnlockItems(DefaultItems());
}

void PlayerProfile::ClearAppearances() {
  appearanceData().unlockedItems.clear();
  for (const auto& [name, item] : _appearance) SavedFiles::Preferences().SetInt(name + "_newlyUnlocked", 0);
  UnlockDefaultItems();
  UpdateAppearanceData();
}

std::string PlayerProfile::GetRandomSkin(bool premium) {
  return GetRandomAppearanceItem(_allSkins, premium, 1);
}

std::string PlayerProfile::GetRandomSkinExcludePlayers(bool premium) {
  std::vector<std::string> others = _allSkins;
  std::erase(others, appearanceData().selectedSkin);
  return GetRandomAppearanceItem(others, premium, 1);
}

std::string PlayerProfile::GetRandomAccessory(bool premium, float chance) {
  return GetRandomAppearanceItem(_allAccessories, premium, chance);
}

/// Without season passes, every item is as likely as the others.
std::string PlayerProfile::GetRandomAppearanceItem(const std::vector<std::string>& options, bool,
                                                   float chance) {
  if (options.empty() || Random::Number(0, 1) > chance) return ACCESSORY_NONE;
  return options[Random::Whole(0, static_cast<int>(options.size()))];
}

int PlayerProfile::LoadPlayerColorIndex() {
  return SavedFiles::Preferences().GetInt("playerColor");
}

/// Switched off until there is a palette.
Colour PlayerProfile::LoadPlayerColor() {
  return Colour{1, 1, 1, 1};
}

}  // namespace quillmoor
