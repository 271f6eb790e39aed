#include "game/liveoffers/conditions/FrequencyConditions.h"

#include "game/core/SavedFiles.h"

namespace zephro::offers {

namespace {

constexpr const char *kTried = "Feature.triedCountKey", *kTriggered = "Feature.TriggerCountKey",
                     *kShownOnce = "Feature.showOnceKey";

engine::Preferences& Kept() {
  return quillmoor::SavedFiles::Preferences();
}

}  // namespace

bool FrequencyConditions::CanUse() {
  _isForced = false;
  if (_capping >= 1 && _triggerCount >= _capping) return Refuse("Capping reached");
  if (_shownOnce && _frequency >= 1 && _triedCount < _frequency) return Refuse("Frequency reached");
  return true;
}

void FrequencyConditions::LinkToFeature(const std::string& id) {
  _id = id;
  _triedCount = Kept().GetInt(kTried + id);
  _triggerCount = Kept().GetInt(kTriggered + id);
  _shownOnce = Kept().GetInt(kShownOnce + id) == 1;
}

void FrequencyConditions::Store() const {
  Kept().SetInt(kTried + _id, _triedCount);
  Kept().SetInt(kTriggered + _id, _triggerCount);
  Kept().SetInt(kShownOnce + _id, _shownOnce);
}

void FrequencyConditions::Reset() {
  _triedCount = _triggerCount = 0;
  _shownOnce = false;
  Store();
}

void FrequencyConditions::OnFeatureStatusChanged(FeatureStatus status) {
  if (status == FeatureStatus::TryTrigger) {
    _isForced = true;
    ++_triedCount;
  } else if (status == FeatureStatus::Triggered && !_isForced) {
    _triedCount = 0;
    ++_triggerCount;
    _shownOnce = true;
  } else {
    return;
  }
  Store();
}

}  // namespace zephro::offers
