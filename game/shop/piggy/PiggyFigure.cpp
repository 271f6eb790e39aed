#include "game/shop/piggy/PiggyFigure.h"

namespace quillmoor {

using namespace engine;

COMPONENT(PiggyFigure, Figure, _piggySkins)

void PiggyFigure::SetPlace(int visualIndex) {
  if (_piggySkins.empty()) return;
  Wear(_piggySkins[std::min(static_cast<size_t>(visualIndex), _piggySkins.size() - 1)]);
}

}  // namespace quillmoor
