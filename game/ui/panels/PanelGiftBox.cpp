#include "game/ui/panels/PanelGiftBox.h"

#include "engine/content/Template.h"

namespace quillmoor {

using namespace engine;

COMPONENT(PanelGiftBox, Panel, _giftContainer, _gift)

void PanelGiftBox::UpdateGift(const std::string& gift) {
  if (gift.empty()) return;
  if (_gift) Destroy(_gift->Owner());
  _gift = Template::Load(gift)->Show(_giftContainer).FindBelow<Gift>();
}

void PanelGiftBox::PlayGiftAnimation() {
  if (_gift) _gift->PlayAnimation();
}

}  // namespace quillmoor
