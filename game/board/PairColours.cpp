#include "game/board/PairColours.h"

#include <array>

namespace quillmoor {

engine::Colour PairColour(int index) {
  static const std::array kColours = {"#3FC8FF", "#FF6FB5", "#FFC02A", "#7BE05A", "#B98BFF", "#FF8A4A"};
  return *engine::Colour::FromHtml(kColours[static_cast<unsigned>(index) % kColours.size()]);
}

}  // namespace quillmoor
