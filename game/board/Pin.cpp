#include "game/board/Pin.h"

#include "engine/sound/SoundDevice.h"
#include "game/core/haptics/Haptics.h"
#include "game/meta/MissionObjectivesController.h"

namespace quillmoor {

using namespace engine;

COMPONENT(Pin, GridItem, direction, _pinVisual, _wall, _tip)

void Pin::Setup(Ref<GridSpot> gridSpot, const ZoneDataDiorama*) {
  _pinGridSpot = gridSpot;
  // The model points away from the player.
  constexpr float kTurns[] = {90, 0, -90, 180};
  _pinVisual->Transform().SetLocalAngles({0, kTurns[static_cast<int>(direction)], 0});
  _start = _pinVisual->Transform().LocalPosition();
  const Ref<GridSpot> wallSpot = gridSpot->Item(direction);
  if (!wallSpot) return;
  Bar(wallSpot, *_wall);
  _blockedGridSpot = wallSpot->Item(direction);
  if (_blockedGridSpot) Bar(_blockedGridSpot, *_tip);
}

void Pin::Bar(Ref<GridSpot> spot, GridItem& item) {
  if (spot->gridItem) Destroy(Ref<SceneObject>(spot->gridItem->Owner()));
  spot->gridItem = item;
  item.Transform().SetPosition(spot->Transform().Position());
}

Ref<GridSpot> Pin::SpotBehind() const {
  return _pinGridSpot->Item(static_cast<Direction>((static_cast<int>(direction) + 2) % 4));
}

void Pin::BlockUnblocked() {
  const Ref<GridSpot> behind = SpotBehind();
  if (!_pulled && behind && !behind->gridItem) Pull();
}

void Pin::Pull() {
  _pulled = true;
  SoundDevice::Current()->Play("sounds/pin");
  if (_blockedGridSpot) _blockedGridSpot->ClearGridItem();
  _pinGridSpot->ClearGridItem();
  MissionObjectivesController::OnObjectiveProgress(ObjectiveIDEnum::ClearPins, 1, false);
  RecordChange();
  Haptics::HapticLight();
  SceneTransform& pin = _pinVisual->Transform();
  const Vector3 back = pin.LocalRotation() * Vector3(0, 0, 2);
  pin.MoveLocalTo(_start + back, 0.4f).Ease(Ease::InBack).Play();
  _pulling = Sequence(*this)
                 .Append(pin.ScaleTo(1.1f, 0.1f).Ease(Ease::OutBack))
                 .Append(pin.ScaleTo(1.0f, 0.1f).Ease(Ease::OutBack))
                 .Pause(0.1f)
                 .Append(pin.ScaleTo(0.0f, 0.3f).Ease(Ease::InSine))
                 .Play();
}

void Pin::Undo() {
  SceneTransform& pin = _pinVisual->Transform();
  _pulling.Cancel();
  pin.StopMotions();
  pin.SetLocalScale(1);
  pin.SetLocalPosition(_start);
  _pinGridSpot->gridItem = *this;
  if (_blockedGridSpot) _blockedGridSpot->gridItem = _tip;
  _pulled = false;
}

}  // namespace quillmoor
