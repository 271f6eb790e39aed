#include "game/flow/SaveNotice.h"

#include "engine/ui/Painter.h"
#include "game/data/BaseDataStorage.h"

namespace quillmoor {

using namespace engine;

COMPONENT(SaveNotice, Component, _notice, _seconds)

void SaveNotice::Awake() {
  Scenes::KeepAlways(Owner());
  Owner().GetOrAdd<Group>().blocksInput = false;
  Scenes::OnLoaded().Add({*this, [this](const Scene&) { _left = _seconds; }});
}

void SaveNotice::Update() {
  _left = BaseDataStorage::IsRefused() ? _left - Clock::RealDeltaTime() : _seconds;
  const bool isShown = BaseDataStorage::IsRefused() && _left > 0;
  if (isShown != IsShown()) _notice->SetActive(isShown);
}

}  // namespace quillmoor
