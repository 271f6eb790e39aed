#include "engine/world/PostProcessDepthGrayscale.h"

#include "engine/draw/Frame.h"

namespace engine {

COMPONENT(PostProcessDepthGrayscale, Component, _from, _to)

namespace {

Colour Grey(Colour colour) {
  const float light = 0.2126f * colour.r + 0.7152f * colour.g + 0.0722f * colour.b;
  return {light, light, light, colour.a};
}

}  // namespace

void PostProcessDepthGrayscale::Apply(View& view) const {
  if (!IsActiveAndEnabled()) return;
  view.greyFrom = _from;
  view.greyTo = _to;
  view.top = Grey(view.top);
  view.bottom = Grey(view.bottom);
}

}  // namespace engine
