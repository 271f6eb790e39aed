#include "game/board/items/Lock.h"

#include "engine/sound/SoundDevice.h"
#include "engine/world/ModelView.h"
#include "game/board/Grid.h"
#include "game/board/PairColours.h"
#include "game/board/SpotOwner.h"
#include "game/board/level/GameManager.h"
#include "game/core/haptics/Haptics.h"
#include "game/meta/missions/MissionObjectivesController.h"

namespace quillmoor {

using namespace engine;

COMPONENT(Lock, GridItem, lockTransform, lockTopTransform, _keyHole, _floor)

void Lock::SetLockIndex(int index) {
  lockIndex = index;
  PaintPair(Owner(), *_floor, index);
}

Task<> Lock::Unlock() {
  if (_unlocked) co_return;
  _unlocked = true;
  MissionObjectivesController::OnObjectiveProgress(ObjectiveIDEnum::OpenLocks, 1, false);
  _lockGridSpot->ClearGridItem();
  _floor->Owner().SetActive(false);
  Haptics::HapticLight();
  SoundDevice::Current()->Play("sounds/unlock");
  co_await CancelledBy(_unlock.Restart());
  SceneTransform& body = lockTransform->Transform();
  lockTopTransform->Transform()
      .MoveLocalTo(_topPlace + Vector3(0, 0.5f, 0), 0.3f)
      .Ease(Ease::OutBack)
      .OnComplete({*this, [] { Haptics::HapticSuccess(); }})
      .Play();
  co_await body.ScaleTo({1, 0.75f, 1}, 0.2f).Ease(Ease::OutSine);
  body.MoveLocalTo({0, 10, 0}, 0.7f).Ease(Ease::OutSine).Play();
  co_await body.ScaleTo(1.5f, 0.2f).Ease(Ease::InSine);
  body.ScaleTo(0, 0.4f).Ease(Ease::OutSine).Play();
  Game().DelayedSetAccessibleBlockColors(0.1f);
  Haptics::HapticSuccess();
  co_await Seconds(0.08f);
  Board().ReactToFreedSpot();
  Board().DecrementBombs();
}

void Lock::Undo() {
  _unlock.Cancel();
  _unlocked = false;
  SceneTransform& body = lockTransform->Transform();
  body.StopMotions();
  body.SetLocalPosition(Vector3(0));
  body.SetLocalScale(1);
  lockTopTransform->Transform().StopMotions();
  lockTopTransform->Transform().SetLocalPosition(_topPlace);
  _floor->Owner().SetActive(true);
  SpotOwner::Restore(*this, *_lockGridSpot);
}

}  // namespace quillmoor
