#include "game/partner/screens/PartnerEventPicture.h"

#include "engine/ui/PictureView.h"
#include "game/partner/PartnerEventManager.h"

namespace quillmoor {

using namespace engine;

COMPONENT(PartnerEventPicture, Component, shows)

void PartnerEventPicture::Awake() {
  PartnerEventManager::onEventViewChange.Add({*this, &PartnerEventPicture::Refresh});
  Refresh();
}

void PartnerEventPicture::Refresh() {
  const auto look = PartnerEventManager::GetCurrentEventView();
  if (!look) return;
  const Ref<PictureView> picture = Owner().Find<PictureView>();
  if (shows == What::Token) return picture->SetPicture(look->token);
  if (shows == What::Bundle) return picture->SetPicture(look->bundleSprite);
  if (const auto symbol = look->set.GetSymbolByType(static_cast<ESlotSymbol>(shows))) {
    picture->SetPicture(symbol->icon);
  }
}

}  // namespace quillmoor
