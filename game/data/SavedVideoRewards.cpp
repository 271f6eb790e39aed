#include "game/data/SavedVideoRewards.h"

#include "game/core/SavedFiles.h"
#include "game/meta/missions/MissionObjectivesController.h"
#include "game/shop/ads/RvController.h"

namespace quillmoor {

using namespace engine;

namespace {

std::string Key(const std::string& rewardedType) {
  return "paidVideos." + rewardedType;
}

void Add(const std::string& rewardedType, int count) {
  Preferences& saved = SavedFiles::Preferences();
  saved.SetInt(Key(rewardedType), saved.GetInt(Key(rewardedType)) + count);
  saved.Save();
}

}  // namespace

void SavedVideoRewards::Show(const std::string& rewardedType, Action<bool> onEnd) {
  const auto keep = [rewardedType] {
    Add(rewardedType, 1);
    MissionObjectivesController::OnObjectiveProgress(ObjectiveIDEnum::WatchOptionalAds, 1, false);
  };
  RvController::ShowRewardedVideo(keep, std::move(onEnd), rewardedType);
}

bool SavedVideoRewards::Has(const std::string& rewardedType) {
  return SavedFiles::Preferences().GetInt(Key(rewardedType)) > 0;
}

bool SavedVideoRewards::Take(const std::string& rewardedType) {
  if (!Has(rewardedType)) return false;
  Add(rewardedType, -1);
  return true;
}

}  // namespace quillmoor
