#pragma once

#include <optional>
#include <vector>

#include "game/data/config/shop/SuperRVRemoteConfig.h"
#include "game/data/rewards/Reward.h"

namespace quillmoor {

/// Decides whether the menu offers a prize for one video, and which: the more the player's videos are worth,
/// the better the prize. After each offer it keeps quiet for some levels or some hours.
class SuperRVManager {
 public:
  static bool HasRequirements();
  static bool IsEnabled();
  /// Also chooses the prize.
  static bool IsRvAvailable();
  static bool IsRvRewardAvailable();
  /// None before one was chosen.
  static std::optional<Reward> GetCurrentReward();

  static void OnLevelCompleted();
  static void OnPopupCanceled();
  static void OnPopupWatched();

  /// What a thousand of the player's videos earn, in US dollars; -1 when nobody knows.
  static float GetCurrentCpm();

  // For developers.
  static inline bool IsOverrideCPM = false;
  static inline float OverrideCPM = 0;
  static void DebugResetGracePeriod();

 private:
  static bool IsRuleRespected(const SuperRVRule& rule);
  static bool Fits(const SuperRVReward& reward, float cpm);
  static inline std::optional<SuperRVReward> _currentReward;
};

}  // namespace quillmoor
