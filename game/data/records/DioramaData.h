#pragma once

#include "game/data/BaseData.h"

namespace quillmoor {

/// How much of the island's decoration has been built.
class DioramaData : public SavedRecord<DioramaData> {
 public:
  static constexpr const char* kTypeName = "DioramaData";

  void MergeWithOther(const BaseData& other) override;
  void OnLoaded(const std::string& json) override;
  std::string ToString() const { return ToJson(); }

  int dioramaNum = 0;      // the zone
  int dioramaPropNum = 0;  // the building in it
  int dioramaProg = 0;     // how much of the building stands
  int blockAmmo = 0;
  FIELDS(dioramaNum, dioramaPropNum, dioramaProg, blockAmmo)
};

}  // namespace quillmoor
