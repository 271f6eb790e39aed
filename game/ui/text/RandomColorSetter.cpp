#include "game/ui/text/RandomColorSetter.h"

#include "engine/Random.h"
#include "engine/ui/Label.h"

namespace quillmoor {

using namespace engine;

COMPONENT(RandomColorSetter, Component, colors)

void RandomColorSetter::SetRandomColor() {
  const Ref<Label> label = Owner().Find<Label>();
  if (!label || colors.empty()) return;
  label->SetColour(colors[static_cast<size_t>(Random::Int(0, static_cast<int>(colors.size())))]);
}

}  // namespace quillmoor
