#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/Fields.h"

namespace quillmoor {

/// Levels that are played in place of others, by the list that they stand in.
struct SwappedLevels {
  struct LevelSwapPair {
    int oldLevel = 0;  // both are places in the list
    int newLevel = 0;
    FIELDS(oldLevel, newLevel)
  };
  struct LevelSwapProgressionGroup {
    std::string progression;  // the name of the list
    std::vector<LevelSwapPair> levelSwaps;
    FIELDS(progression, levelSwaps)
  };

  std::vector<LevelSwapProgressionGroup> levels_list;
  FIELDS(levels_list)

  /// New levels by old ones, by list. Empty when two swaps contradict each other.
  std::map<std::string, std::map<int, int>> ToDictionary() const;
};

/// Reads the text of `LevelSwapperRemoteConfig`, and writes one for a designer to fill in.
class LevelSwapper {
 public:
  /// None when it cannot be read.
  static std::optional<SwappedLevels> Deserialize(const std::string& jsonString);
  /// Writes LevelSwapperTemplate.json beside the saved games.
  static bool CreateTemplate(std::vector<SwappedLevels::LevelSwapProgressionGroup> list);
};

}  // namespace quillmoor
