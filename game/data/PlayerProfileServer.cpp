#include "engine/Random.h"
#include "game/core/SavedFiles.h"
#include "game/data/PlayerProfile.h"

// The player's name, and what the server knows of the player.
namespace quillmoor {

using namespace engine;

namespace {

constexpr const char* kNickname = "nickname";

}  // namespace

const std::string& PlayerProfile::LoadNickname() {
  Preferences& preferences = SavedFiles::Preferences();
  if (!preferences.Has(kNickname)) {
    preferences.SetText(kNickname, "User" + ToText(Random::Whole(1'000'000, 10'000'000)));
  }
  nickname = preferences.GetText(kNickname);
  return nickname;
}

/// Writing to the server is switched off until its calls are built.
void PlayerProfile::SetNickname(std::string name, bool) {
  nickname = std::move(name);
  SavedFiles::Preferences().SetText(kNickname, nickname);
}

// Switched off until the server's calls are built.
void PlayerProfile::SetPlayerProfile(const oakmere::api::GetPlayerProfileResp*) {
  isInit = true;
}
Task<> PlayerProfile::GetNetworkPlayerData() {
  SetPlayerProfile(nullptr);
  co_return;
}
Task<> PlayerProfile::SetFeatureListResponse(std::shared_ptr<oakmere::api::FeatureInstanceListResp>) {
  co_return;
}
void PlayerProfile::ClaimMessage(std::string) {}

}  // namespace quillmoor
