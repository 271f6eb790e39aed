#include "game/partner/slots/SlotVFXHandler.h"

#include "engine/animation/Figure.h"
#include "engine/sound/SoundDevice.h"
#include "engine/ui/ParticlesView.h"
#include "game/partner/PartnerEventManager.h"

namespace quillmoor {

using namespace engine;

COMPONENT(SlotVFXHandler, Component, skeletonAnimation, particleSystems, _symbol, _win)

void SlotVFXHandler::Awake() {
  skeletonAnimation->onClipOver = {*this, [this](const std::string&) { Owner().SetActive(false); }};
}

void SlotVFXHandler::OnEnable() {
  const std::vector<SlotSymbol> symbols = PartnerEventManager::GetSlotSymbols();
  const auto symbol = static_cast<size_t>(_symbol);
  for (const char* part : {"left", "middle", "right"}) {
    if (symbol < symbols.size()) skeletonAnimation->SetPicture(part, symbols[symbol].icon);
  }
  skeletonAnimation->Play(_win);
  SoundDevice::Current()->Play("sounds/slot-triple");
  for (const Ref<ParticlesView>& particles : particleSystems) {
    particles->Clear();
    particles->Play();
  }
}

}  // namespace quillmoor
