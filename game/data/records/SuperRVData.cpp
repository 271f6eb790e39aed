#include "game/data/records/SuperRVData.h"

#include <algorithm>

#include "engine/Log.h"
#include "engine/time/DateTime.h"

namespace quillmoor {

void SuperRVData::MergeWithOther(const BaseData& other) {
  const auto* copy = dynamic_cast<const SuperRVData*>(&other);
  if (!copy) return;
  levelGracePeriod = std::min(levelGracePeriod, copy->levelGracePeriod);
  const auto mine = engine::DateTime::FromBinary(timeGracePeriod);
  const auto theirs = engine::DateTime::FromBinary(copy->timeGracePeriod);
  if (!mine || !theirs) {
    engine::Log::Error("timeGracePeriod in SuperRVData is not a valid date.");
    timeGracePeriod = 0;
  } else if (*mine <= *theirs) {
    timeGracePeriod = copy->timeGracePeriod;
  }
}

}  // namespace quillmoor
