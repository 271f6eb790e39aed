#include "game/data/records/CPMSegmentationData.h"

#include <algorithm>

namespace quillmoor {

void CPMSegmentationData::MergeWithOther(const BaseData& other) {
  const auto* copy = dynamic_cast<const CPMSegmentationData*>(&other);
  if (!copy) return;
  rvCpmValue = std::max(rvCpmValue, copy->rvCpmValue);
  fsCpmValue = std::max(fsCpmValue, copy->fsCpmValue);
}

}  // namespace quillmoor
