#include "game/shop/store/PresentMotion.h"

#include "game/shop/store/ShopGoods.h"

namespace quillmoor {

using namespace engine;

void PresentMotion::Play(SceneObject& window, SceneObject& badge, const ShopGoods& goods) {
  goods.PopUp();
  window.Transform()
      .ScaleTo(1.02f, 0.1f)
      .Delay(0.4f)  // when it has come in
      .Loops(2, LoopKind::BackAndForth)
      .Ease(Ease::OutQuad)
      .Play();
  badge.Transform().StopMotions();  // the window may have been open before
  badge.Transform().TurnTo({0, 0, 3}, 1.5f).Loops(-1, LoopKind::BackAndForth).Ease(Ease::InOutQuad).Play();
}

}  // namespace quillmoor
