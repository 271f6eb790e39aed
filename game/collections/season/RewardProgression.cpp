#include "game/collections/season/RewardProgression.h"

#include <algorithm>

namespace quillmoor {

RewardProgression::RewardProgression(const std::vector<int>& unlockCurve, int bonusTiers,
                                     int keysPerBonusTier) {
  int64_t total = 0;
  const auto add = [&](int keys) {
    total = std::min<int64_t>(total + std::max(0, keys), kUnreachable - 1);
    _totals.push_back(static_cast<int>(total));
  };
  for (const int keys : unlockCurve) add(keys);
  for (int tier = 0; tier < bonusTiers; ++tier) add(keysPerBonusTier);
}

int RewardProgression::GetTotalTierCost(int tier) const {
  if (tier < 0) return 0;
  return tier <= LastTier() ? _totals[static_cast<size_t>(tier)] : kUnreachable;
}

int RewardProgression::GetHighestUnlockedTier(int currency) const {
  return static_cast<int>(std::ranges::upper_bound(_totals, currency) - _totals.begin()) - 1;
}

float RewardProgression::GetTierProgress(int tier, int currency) const {
  const int from = GetTotalTierCost(tier - 1), to = GetTotalTierCost(tier);
  if (to <= from) return currency >= to ? 1.0f : 0.0f;
  return std::clamp(static_cast<float>(currency - from) / static_cast<float>(to - from), 0.0f, 1.0f);
}

}  // namespace quillmoor
