#include "services/phone/FakeVibrator.h"

#include <array>

namespace services {

using engine::Format;

void FakeVibrator::Play(Vibration vibration) {
  constexpr std::array kNames = {"light", "medium", "heavy", "success", "failure"};
  Record(kNames.at(static_cast<size_t>(vibration)));
}

void FakeVibrator::StartPulse(float intensity, float sharpness) {
  Record(Format("pulse {} {}", intensity, sharpness));
}

void FakeVibrator::StartContinuous(float seconds, float intensity, float sharpness) {
  _vibratesUntil = engine::Clock::RealNow() + seconds;
  Record(Format("continuous {} s {} {}", seconds, intensity, sharpness));
}

void FakeVibrator::StopAll() {
  _vibratesUntil = 0;
  Record("stop");
}

void FakeVibrator::Record(std::string text) {
  constexpr size_t kMax = 200;
  if (_entries.size() == kMax) _entries.pop_front();
  _entries.push_back({engine::Clock::RealNow(), std::move(text)});
}

}  // namespace services
