#include "game/ui/text/HyperLinkOpener.h"

#include "engine/ui/Label.h"
#include "services/phone/PhoneServices.h"

namespace quillmoor {

using namespace engine;

COMPONENT(HyperLinkOpener, TouchTarget)

void HyperLinkOpener::OnTouchClick(Touch& touch) {
  const Ref<Label> label = Owner().Find<Label>();
  const auto phone = services::PhoneServices::ThePhone();
  if (!label || !phone) return;
  const Box& box = *Owner().Find<Box>();
  const std::string link(label->Laid().LinkAt(box.ToLocal(touch.place) - label->TextStart()));
  if (!link.empty()) phone->Open(link);
}

}  // namespace quillmoor
