#pragma once

#include <vector>

#include "game/data/BaseData.h"

namespace quillmoor {

/// The state of every timed event, each a JSON text of its own under the event's save id.
class LiveOpData : public SavedRecord<LiveOpData> {
 public:
  static constexpr const char* kTypeName = "LiveOpData";

  void MergeWithOther(const BaseData& other) override;
  void OnLoaded(const std::string& json) override;

  /// These write the record.
  void Set(const std::string& saveId, const std::string& newData);
  void Remove(const std::string& saveId);
  void ClearAllData();
  /// "{}" when the event has no state.
  std::string Get(const std::string& saveId);

  int64_t lastUpdate = 0;  // ticks of the device's UTC time
  std::vector<std::string> types;
  std::vector<std::string> data;  // at the same position as its id in `types`
  bool disableAutoWrite = false;
  FIELDS(lastUpdate, types, data, disableAutoWrite)
};

}  // namespace quillmoor
