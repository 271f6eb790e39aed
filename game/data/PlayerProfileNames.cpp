#include <algorithm>

#include "engine/Random.h"
#include "game/core/SavedFiles.h"
#include "game/data/PlayerProfile.h"

// The player's name and appearance.
namespace quillmoor {

using namespace engine;

const std::string& PlayerProfile::LoadNickname() {
  constexpr const char* kKey = "nickname";
  Preferences& preferences = SavedFiles::Preferences();
  if (!preferences.Has(kKey)) {
    preferences.SetText(kKey, "User" + ToText(Random::Whole(1'000'000, 10'000'000)));
  }
  nickname = preferences.GetText(kKey);
  return nickname;
}

/// Switched off until the server's calls are built.
Task<> PlayerProfile::GetNetworkPlayerData() {
  isInit = true;
  co_return;
}

/// Switched off until there are rewards.
Task<> PlayerProfile::SetupSkins() {
  co_return;
}

void PlayerProfile::UnlockItems(const std::vector<std::string>& names) {
  std::vector<std::string>& unlocked = appearanceData().unlockedItems;
  for (const std::string& name : names) {
    if (std::ranges::find(unlocked, name) == unlocked.end()) unlocked.push_back(name);
  }
}

void PlayerProfile::UnlockDefaultItems() {
  UnlockItems(DefaultItems());
}

std::vector<std::string> PlayerProfile::DefaultItems() const {
  std::vector<std::string> names = _allSkins;
  names.push_back(ACCESSORY_NONE);
  return names;
}

}  // namespace quillmoor
