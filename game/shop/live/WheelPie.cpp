#include "game/shop/live/WheelPie.h"

#include "engine/ui/Label.h"
#include "engine/ui/PictureView.h"
#include "game/liveoffers/offers/Reward.h"
#include "game/shop/live/UIOffersConfig.h"

namespace quillmoor {

using namespace engine;

COMPONENT(WheelPie, Component, labelTXT, image, icon, contentPivot)

void WheelPie::Setup(float angle, const zephro::offers::Reward& reward, float fillAmount, Colour color) {
  SceneTransform& content = contentPivot->Transform();
  content.SetLocalAngles(content.LocalAngles() + Vector3(0, 0, angle / 2));
  image->filled = fillAmount;
  image->colour = color;
  if (reward.items.empty()) return;
  const auto& prize = reward.items.back();
  labelTXT->SetNumber(prize.quantity);
  icon->SetPicture(UIOffersConfig::GetItemImageById(prize.item.name));
}

}  // namespace quillmoor
