#include "services/phone/FakeVibrator.h"

#include <array>

namespace services {

using engine::Format;

void FakeVibrator::Play(Vibration vibration) {
  constexpr std::array kNames = {"light", "medium", "heavy", "success", "failure"};
  Note(kNames.at(static_cast<size_t>(vibration)));
}

void FakeVibrator::Knock(float intensity, float sharpness) {
  Note(Format("knock {} {}", intensity, sharpness));
}

void FakeVibrator::Hold(float seconds, float intensity, float sharpness) {
  _heldUntil = engine::Clock::RealNow() + seconds;
  Note(Format("hold {} s {} {}", seconds, intensity, sharpness));
}

void FakeVibrator::StopAll() {
  _heldUntil = 0;
  Note("stop");
}

void FakeVibrator::Note(std::string text) {
  constexpr size_t kMax = 200;
  if (_entries.size() == kMax) _entries.pop_front();
  _entries.push_back({engine::Clock::RealNow(), std::move(text)});
}

}  // namespace services
