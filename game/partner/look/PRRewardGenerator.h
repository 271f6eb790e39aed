#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/files/Json.h"
#include "game/data/rewards/RewardType.h"

namespace quillmoor {

struct PRReward {
  RewardType::Resource type{};
  int amount = 0;
};

struct PPRTarget {
  int value = 0;
  std::vector<PRReward> rewards;
};

/// What partnerships reach and win in the partner event, for players of certain levels.
struct PPRewardConfig {
  std::string preset;
  int minLevel = 0;
  /// 0 without a last one.
  int maxLevel = 0;
  std::vector<std::optional<PPRTarget>> targets{3};
};

/// Writes such presets in the form in which the server takes them, and reads them again.
class PRRewardGenerator {
 public:
  /// Into the log and onto the clipboard.
  void ToJson();
  /// Of several presets in `fromJson`, it takes the first one. What cannot be read changes nothing.
  void FromJson();

  PPRewardConfig config;
  std::string fromJson;
};

}  // namespace quillmoor
