#include "game/board/PairColours.h"

#include <array>

#include "engine/world/ModelView.h"
#include "game/core/view/Colors.h"

namespace quillmoor {

using namespace engine;

void PaintPair(SceneObject& item, ModelView& floor, int index) {
  static const std::array kColours = {"#3FC8FF", "#FF6FB5", "#6FD84E", "#B98BFF", "#FF8A4A"};
  constexpr float kPale = 0.6f;
  const Colour colour = *Colour::FromHtml(kColours[static_cast<unsigned>(index) % kColours.size()]);
  for (const Ref<ModelView>& part : item.FindAllBelow<ModelView>()) part->colour = colour;
  floor.colour = Colors::MakePale(colour, kPale);
  floor.castsShadow = false;
}

}  // namespace quillmoor
