#include "game/core/time/TimeLimitedEvent.h"

#include <stdexcept>

#include "engine/time/Device.h"
#include "game/core/SavedFiles.h"

namespace quillmoor {

using namespace engine;

void TimeLimitedEvent::Initialize() {
  Preferences& preferences = SavedFiles::Preferences();
  preferences.SetText(prefDuration(), _duration.ToString());
  const std::string start = preferences.GetText(prefStartTime());
  SetStartTime(start.empty() ? Device::UtcNow() : SerialDateTime::FromString(start).dateTimeUTC());
  _enabled = preferences.GetInt(prefEnabled()) == 1;
  _isInitialized = true;
}

void TimeLimitedEvent::Start() {
  if (!_isInitialized) {
    throw std::logic_error(Format("Event {} must be initialized before being started.", _id));
  }
  SetStartTime(Device::UtcNow());
  SetEnabled(true);
}

void TimeLimitedEvent::SetEnabled(bool isEnabled) {
  if (isEnabled && !started()) return Start();
  _enabled = isEnabled;
  SavedFiles::Preferences().SetInt(prefEnabled(), isEnabled ? 1 : 0);
}

void TimeLimitedEvent::SetStartTime(const DateTime& start) {
  _startTime = start;
  const std::string text = _startTime.ToString();
  SavedFiles::Preferences().SetText(prefStartTime(), text);
  Log::Information(Format("[TimeLimitedEvent] Saved startTime as {}.", text));
}

void TimeLimitedEvent::Delete() {
  for (const std::string& key : {prefEnabled(), prefStartTime(), prefDuration()}) {
    SavedFiles::Preferences().Delete(key);
  }
}

TimeSpan TimeLimitedEvent::elapsed() const {
  return Device::UtcNow() - startTime();
}

}  // namespace quillmoor
