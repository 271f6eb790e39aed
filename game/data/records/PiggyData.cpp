#include "game/data/records/PiggyData.h"

#include <algorithm>

namespace quillmoor {

void PiggyData::MergeWithOther(const BaseData& other) {
  const auto* copy = dynamic_cast<const PiggyData*>(&other);
  if (!copy || progression > copy->progression) return;
  if (copy->progression > progression) {
    progression = copy->progression;
    content = copy->content;
    capacity = copy->capacity;
  }
  capacity = std::max(capacity, copy->capacity);
  content = std::min(std::max(content, copy->content), capacity);
}

}  // namespace quillmoor
