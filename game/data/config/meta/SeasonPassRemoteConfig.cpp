#include "game/data/config/meta/SeasonPassRemoteConfig.h"

#include <algorithm>

namespace quillmoor {

const SeasonPassConfig* SeasonPassRemoteConfig::TryGetConfigByID(std::string_view id) const {
  if (!Config()) return nullptr;
  const auto& passes = Config()->seasonPasses;
  const auto found = std::ranges::find(passes, id, &SeasonPassConfig::seasonPassID);
  return found == passes.end() ? nullptr : &*found;
}

bool SeasonPassRemoteConfig::ValidateSeasonPass(std::string_view seasonPassId) const {
  if (!Config() || Config()->seasonPasses.empty()) {
    Warn(
        "Remote JSON was read as null. Likely the JSON is formatted incorrectly, or an empty list was "
        "provided.");
    return false;
  }
  bool isFound = false, isValid = true;
  for (const SeasonPassConfig& pass : Config()->seasonPasses) {
    if (pass.seasonPassID != seasonPassId) continue;
    isFound = true;
    if (!pass.overrideTracks) continue;
    for (const TrackConfig& track : pass.tracks) {
      const auto isKnown = [](const RemoteReward& tier) {
        return RemoteRewardUtils::ValidateRewardID(tier.id);
      };
      if (!std::ranges::all_of(track.remoteRewards, isKnown)) return false;
      if (!track.remoteRewards.empty()) continue;
      Warn(
          engine::Format("Empty JSON was provided for {} Free Track rewards. OverrideFreeTrack will now "
                         "return false.",
                         seasonPassId));
      isValid = false;
    }
  }
  if (!isFound) {
    engine::Log::Error(engine::Format(
        "[{}] Could not find Season Pass config for {}, edit the ID provided in the JSON or define a new "
        "Season Pass.",
        ClassName(), seasonPassId));
  }
  return isValid;
}

}  // namespace quillmoor
