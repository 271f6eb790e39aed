#include "game/data/records/DioramaData.h"

#include <algorithm>
#include <tuple>

namespace quillmoor {

/// Limits all numbers to more than any player reaches: larger ones would overflow, or let the game build
/// islands for minutes.
void DioramaData::OnLoaded(const std::string& json) {
  constexpr int kMost = 100'000;
  SavedRecord::OnLoaded(json);
  for (int* number : {&dioramaNum, &dioramaPropNum, &dioramaProg, &blockAmmo})
    *number = std::min(*number, kMost);
  blockAmmo = std::max(0, blockAmmo);
}

void DioramaData::MergeWithOther(const BaseData& other) {
  const auto* copy = dynamic_cast<const DioramaData*>(&other);
  if (!copy) return;
  const auto progress = [](const DioramaData& data) {
    return std::tuple(data.dioramaNum, data.dioramaPropNum, data.dioramaProg);
  };
  if (progress(*copy) > progress(*this)) {
    *this = *copy;
  } else if (progress(*copy) == progress(*this)) {
    blockAmmo = std::max(blockAmmo, copy->blockAmmo);
  }
}

}  // namespace quillmoor
