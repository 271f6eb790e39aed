#include "game/ui/PriceTapGuard.h"

#include <limits>

#include "engine/ui/RapidTaps.h"
#include "game/ui/View.h"

namespace quillmoor {

using namespace engine;

COMPONENT(PriceTapGuard, Component, _isForGood)

void PriceTapGuard::Awake() {
  _window = Owner().FindAbove<View>();
}

void PriceTapGuard::Update() {
  if (_window && !_window->isVisible()) Begin();
}

bool PriceTapGuard::IsRead(bool isFree) const {
  constexpr double kReadingTime = 0.5;
  const double timeout = _isForGood ? std::numeric_limits<double>::infinity() : RapidTaps::kTimeout;
  return Clock::RealNow() >= _since + kReadingTime && (isFree || !RapidTaps::IsHurriedSince(_since, timeout));
}

}  // namespace quillmoor
