#pragma once

#include "game/data/BaseData.h"

namespace quillmoor {

/// The piggy bank.
class PiggyData : public SavedRecord<PiggyData> {
 public:
  static constexpr const char* kTypeName = "PiggyData";

  void MergeWithOther(const BaseData& other) override;

  int content = 0;
  int capacity = 0;
  int progression = 0;
  FIELDS(content, capacity, progression)
};

}  // namespace quillmoor
