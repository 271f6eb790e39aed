#include "game/board/Bus.h"

#include "engine/world/ModelView.h"
#include "game/board/Block.h"
#include "game/board/Colors.h"
#include "game/play/BusManager.h"
#include "game/play/Tray.h"

namespace quillmoor {

using namespace engine;

COMPONENT(Bus, GridItem, tray, speed, _front)

void Bus::SetColorIndex(int index) {
  _colorIndex = index;
  const Colour colour = Colors::Instance()->GetColor(index);
  for (const Ref<ModelView>& part : Owner().FindAllBelow<ModelView>()) part->colour = colour;
}

void Bus::AddBlock(Block& block) {
  tray->AddBlock(block);
  block.SitDown();
  RecordChange();
}

bool Bus::IsFilled() const {
  return tray->IsFull();
}

void Bus::DriveToAtSpeed(Vector3 position, float speedOverride) {
  Drive(position, glm::distance(Transform().Position(), position) / speedOverride).Forget();
}

Task<> Bus::Drive(Vector3 position, float seconds) {
  co_await CancelledBy(_driving.Restart());
  const SwitchedOn moving(_moving);
  co_await Transform().MoveTo(position, seconds).Ease(Ease::InOutSine);
}

Vector3 Bus::CalculateNextFrontPosition(Vector3 stopPos) const {
  return stopPos + Vector3(_front->Transform().LocalPosition().z, 0, 0);
}

void Bus::Undo() {
  BusManager::Instance()->StopMoveInNextBus();
  SettleUndo().Forget();
}

Task<> Bus::SettleUndo() {
  co_await CancelledBy(_settling.Restart());
  const SwitchedOn undoing(_undoing);
  while (_moving) co_await NextFrame();
  co_await Seconds(0.1f);
}

}  // namespace quillmoor
