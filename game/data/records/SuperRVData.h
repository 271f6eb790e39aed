#pragma once

#include "game/data/BaseData.h"

namespace quillmoor {

/// How long the player has to wait for the next `SuperRV`, the rewarded video with a larger prize.
class SuperRVData : public SavedRecord<SuperRVData> {
 public:
  static constexpr const char* kTypeName = "SuperRVData";

  void MergeWithOther(const BaseData& other) override;

  int levelGracePeriod = 0;     // levels
  int64_t timeGracePeriod = 0;  // binary date
  FIELDS(levelGracePeriod, timeGracePeriod)
};

}  // namespace quillmoor
