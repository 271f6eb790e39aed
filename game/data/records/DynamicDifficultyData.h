#pragma once

#include <vector>

#include "game/data/BaseData.h"

namespace quillmoor {

enum class QuillmoorDifficulty : int { Easy, Medium, Hard, Blocker };

/// How hard the next levels are for this player, and the results that led there.
class DynamicDifficultyData : public SavedRecord<DynamicDifficultyData> {
 public:
  static constexpr const char* kTypeName = "DynamicDifficultyData";

  void MergeWithOther(const BaseData& other) override;

  QuillmoorDifficulty currentDifficulty = QuillmoorDifficulty::Easy;
  std::vector<int> matchHistory;  // oldest first
  FIELDS(currentDifficulty, matchHistory)
};

}  // namespace quillmoor
