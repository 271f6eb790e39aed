#include "game/data/records/LiveOpData.h"

#include <algorithm>

#include "engine/time/Device.h"
#include "game/core/SavedFiles.h"
#include "game/data/PlayerProfile.h"

namespace quillmoor {

using engine::Device;
using engine::TimeSpan;

namespace {

/// The copy that the player has changed last is the newer one, unless that was with a clock that was ahead.
std::pair<bool, int64_t> Newness(const LiveOpData& events) {
  const auto latest = Device::UtcNow() + TimeSpan::FromHours(1);  // no two phones have quite the same time
  return {events.lastUpdate <= latest.Ticks(), events.lastUpdate};
}

}  // namespace

void LiveOpData::OnLoaded(const std::string& json) {
  SavedRecord::OnLoaded(json);
  if (types.size() == data.size()) return;
  engine::Log::Error("LiveOpData has events without a state, or states without an event.");
  const size_t count = std::min(types.size(), data.size());
  types.resize(count);
  data.resize(count);
}

void LiveOpData::MergeWithOther(const BaseData& other) {
  const auto* copy = dynamic_cast<const LiveOpData*>(&other);
  if (!copy || Newness(*copy) <= Newness(*this)) return;
  lastUpdate = copy->lastUpdate;
  types = copy->types;
  data = copy->data;
}

void LiveOpData::Set(const std::string& saveId, const std::string& newData) {
  const size_t place = std::ranges::find(types, saveId) - types.begin();
  if (place == types.size()) {
    types.push_back(saveId);
    data.push_back(newData);
  } else {
    data[place] = newData;
  }
  lastUpdate = Device::UtcNow().Ticks();
  if (!disableAutoWrite) PlayerProfile::Instance().Write(*this).Forget();
}

std::string LiveOpData::Get(const std::string& saveId) {
  const size_t place = std::ranges::find(types, saveId) - types.begin();
  if (place < types.size()) return data[place];
  // Where the states were kept before there were records.
  const std::string formerKey = "liveop." + saveId;
  engine::Preferences& preferences = SavedFiles::Preferences();
  if (!preferences.Has(formerKey)) return "{}";
  const std::string former = preferences.GetText(formerKey);
  preferences.Delete(formerKey);
  Set(saveId, former);
  return former;
}

void LiveOpData::Remove(const std::string& saveId) {
  const auto found = std::ranges::find(types, saveId);
  if (found == types.end()) return;
  data.erase(data.begin() + (found - types.begin()));
  types.erase(found);
  lastUpdate = Device::UtcNow().Ticks();
  PlayerProfile::Instance().Write(*this).Forget();
}

void LiveOpData::ClearAllData() {
  types.clear();
  data.clear();
  lastUpdate = Device::UtcNow().Ticks();
  PlayerProfile::Instance().Write(*this).Forget();
}

}  // namespace quillmoor
