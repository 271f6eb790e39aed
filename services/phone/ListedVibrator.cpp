#include "services/phone/ListedVibrator.h"

#include <array>

namespace services {

using engine::Format;

void ListedVibrator::Play(Vibration vibration) {
  constexpr std::array kNames = {"light", "medium", "heavy", "success", "failure"};
  Note(kNames.at(static_cast<size_t>(vibration)));
}

void ListedVibrator::Knock(float intensity, float sharpness) {
  Note(Format("knock {} {}", intensity, sharpness));
}

void ListedVibrator::Hold(float seconds, float intensity, float sharpness) {
  _heldUntil = engine::Clock::RealNow() + seconds;
  Note(Format("hold {} s {} {}", seconds, intensity, sharpness));
}

void ListedVibrator::StopAll() {
  _heldUntil = 0;
  Note("stop");
}

void ListedVibrator::Note(std::string text) {
  constexpr size_t kMost = 200;
  if (_entries.size() == kMost) _entries.pop_front();
  _entries.push_back({engine::Clock::RealNow(), std::move(text)});
}

}  // namespace services
