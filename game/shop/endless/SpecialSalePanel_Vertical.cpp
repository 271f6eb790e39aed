#include "game/shop/endless/SpecialSalePanel_Vertical.h"

namespace quillmoor {

using namespace engine;

COMPONENT(SpecialSalePanel_Vertical, SpecialSalePanel, _cardHeight)

SpecialSalePanel::Place SpecialSalePanel_Vertical::PlaceOf(int card, int step) const {
  constexpr int kInSight = 5;
  if (card < step - 1 || card > step + kInSight) return {};
  constexpr float kGap = 20;
  return Vector3(0, (_cardHeight + kGap) * static_cast<float>(step - card), 0);
}

SpecialSalePanel::Place SpecialSalePanel_Vertical::PlaceOfEnd(int step) const {
  return HasEnd() ? PlaceOf(step + StepsLeft(step), step) : Place();
}

}  // namespace quillmoor
