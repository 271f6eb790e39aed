#include "engine/animation/SplineFollower.h"

namespace engine {

COMPONENT(SplineFollower, Component, _fraction, _looksAhead)

void SplineFollower::SetPath(Spline path) {
  _path = std::move(path);
  SetFraction(_fraction);
}

void SplineFollower::SetFraction(float fraction) {
  _fraction = fraction;
  if (_path.Points().empty()) return;
  const SplinePlace place = _path.At(fraction);
  Transform().SetLocalPosition(place.position);
  if (_looksAhead) Transform().SetLocalRotation(place.rotation);
}

}  // namespace engine
