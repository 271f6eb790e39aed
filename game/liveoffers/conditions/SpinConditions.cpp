#include "game/liveoffers/conditions/SpinConditions.h"

#include "engine/time/Device.h"

namespace zephro::offers {

using namespace engine;

bool SpinConditions::CanUse() {
  if (!_limitReached.IsSet()) return true;
  const TimeSpan waited = Device::LocalNow() - _limitReached.Get();
  if (waited >= TimeSpan() && waited < _cooldown) return Refuse("The wheel is in its cooldown");
  Reset();
  return true;
}

void SpinConditions::Reset() {
  _limitReached.Clear();
  _cooldownOver();
}

void SpinConditions::OnFeatureStatusChanged(FeatureStatus status) {
  if (status == FeatureStatus::SpinLimitedReached && !_limitReached.IsSet())
    _limitReached.Set(Device::LocalNow());
}

}  // namespace zephro::offers
