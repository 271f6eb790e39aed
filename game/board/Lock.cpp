#include "game/board/Lock.h"

#include "engine/sound/SoundDevice.h"
#include "engine/world/ModelView.h"
#include "game/board/Grid.h"
#include "game/board/PairColours.h"
#include "game/core/haptics/Haptics.h"
#include "game/meta/MissionObjectivesController.h"
#include "game/play/GameManager.h"

namespace quillmoor {

using namespace engine;

COMPONENT(Lock, GridItem, lockTransform, _keyHole)

void Lock::SetLockIndex(int index) {
  lockIndex = index;
  for (const Ref<ModelView>& part : Owner().FindAllBelow<ModelView>()) part->colour = PairColour(index);
}

Task<> Lock::Unlock() {
  if (_unlocked) co_return;
  _unlocked = true;
  MissionObjectivesController::OnObjectiveProgress(ObjectiveIDEnum::OpenLocks, 1, false);
  _lockGridSpot->ClearGridItem();
  Haptics::HapticLight();
  SoundDevice::Current()->Play("sounds/unlock");
  co_await CancelledBy(_unlock.Restart());
  SceneTransform& body = lockTransform->Transform();
  co_await body.ScaleTo({1, 0.75f, 1}, 0.2f).Ease(Ease::OutSine);
  body.MoveLocalYTo(10, 0.7f).Ease(Ease::OutSine).Play();
  co_await body.ScaleTo(1.5f, 0.2f).Ease(Ease::InSine);
  body.ScaleTo(0.0f, 0.4f).Ease(Ease::OutSine).Play();
  Haptics::HapticSuccess();
  Game().DelayedSetAccessibleBlockColors(0.1f);
  co_await Seconds(0.08f);
  Board().Unblock();
}

void Lock::Undo() {
  _unlock.Cancel();
  _unlocked = false;
  lockTransform->Transform().StopMotions();
  lockTransform->Transform().SetLocalPosition(Vector3(0));
  lockTransform->Transform().SetLocalScale(1);
  _lockGridSpot->gridItem = *this;
}

}  // namespace quillmoor
