#include "game/data/records/DioramaData.h"

#include <algorithm>
#include <tuple>

namespace quillmoor {

void DioramaData::OnLoaded(const std::string& json) {
  SavedRecord::OnLoaded(json);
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
