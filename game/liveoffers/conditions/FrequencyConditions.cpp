#include "game/liveoffers/conditions/FrequencyConditions.h"

#include <utility>

#include "game/core/SavedFiles.h"

namespace zephro::offers {

namespace {

constexpr const char *kTried = "Feature.triedCountKey", *kTriggered = "Feature.TriggerCountKey",
                     *kShownOnce = "Feature.showOnceKey";

engine::Preferences& SavedPreferences() {
  return quillmoor::SavedFiles::Preferences();
}

}  // namespace

bool FrequencyConditions::CanUse() {
  _isFromBadge = false;
  if (_capping >= 1 && _triggerCount >= _capping) return Refuse("Capping reached");
  if (_shownOnce && _frequency >= 1 && _triedCount < _frequency) return Refuse("Frequency reached");
  return true;
}

void FrequencyConditions::LinkToFeature(const std::string& id) {
  _id = id;
  _triedCount = SavedPreferences().GetInt(kTried + id);
  _triggerCount = SavedPreferences().GetInt(kTriggered + id);
  _shownOnce = SavedPreferences().GetInt(kShownOnce + id) == 1;
}

void FrequencyConditions::Store() const {
  SavedPreferences().SetInt(kTried + _id, _triedCount);
  SavedPreferences().SetInt(kTriggered + _id, _triggerCount);
  SavedPreferences().SetInt(kShownOnce + _id, _shownOnce);
}

void FrequencyConditions::Reset() {
  _triedCount = _triggerCount = 0;
  _shownOnce = false;
  Store();
}

void FrequencyConditions::OnFeatureStatusChanged(FeatureStatus status) {
  if (status == FeatureStatus::TryTrigger) {
    _isFromBadge = true;
    ++_triedCount;
  } else if (status == FeatureStatus::Triggered) {
    _opensByItself = !_isFromBadge;
    return;
  } else if (status == FeatureStatus::Shown && std::exchange(_opensByItself, false)) {
    _triedCount = 0;
    ++_triggerCount;
    _shownOnce = true;
  } else {
    return;
  }
  Store();
}

}  // namespace zephro::offers
