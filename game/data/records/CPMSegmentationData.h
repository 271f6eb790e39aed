#pragma once

#include "game/data/BaseData.h"

namespace quillmoor {

/// The advertising revenue (CPM) of this player from rewarded videos (`rv`) and interstitials (`fs`); -1
/// until it has been measured.
class CPMSegmentationData : public SavedRecord<CPMSegmentationData> {
 public:
  static constexpr const char* kTypeName = "CPMSegmentationData";

  void MergeWithOther(const BaseData& other) override;
  bool IsCalculated() const { return rvCpmValue >= 0; }

  float rvCpmValue = -1;
  float fsCpmValue = -1;
  FIELDS(rvCpmValue, fsCpmValue)
};

}  // namespace quillmoor
