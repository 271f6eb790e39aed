#include "game/board/Key.h"

#include "engine/sound/SoundDevice.h"
#include "engine/world/Camera.h"
#include "engine/world/ModelView.h"
#include "game/board/Grid.h"
#include "game/board/Lock.h"
#include "game/board/PairColours.h"

namespace quillmoor {

using namespace engine;

COMPONENT(Key, GridItem, keyTransform, _inner)

void Key::SetKeyIndex(int index) {
  keyIndex = index;
  for (const Ref<ModelView>& part : Owner().FindAllBelow<ModelView>()) part->colour = PairColour(index);
}

void Key::BlockUnblocked() {
  if (_collected) return;
  if (const Grid::Path path = Board().GetOpenPath(_keyGridSpot)) Collect(*path);
}

void Key::Collect(const GridSpot::Spots& path) {
  _collected = true;
  const Ref<Lock> lock = Board().GetLock(keyIndex);
  if (!lock) return;
  SoundDevice::Current()->Play("sounds/coin");
  _keyGridSpot->ClearGridItem();
  RecordChange();
  lock->RecordUnlock();
  RemoveDuplicateKeys();
  const Vector3 here = Transform().Position();
  const Vector3 hop = path.size() < 2 ? here
                                      : here + 3.0f * glm::normalize(path[1]->Transform().Position() - here) +
                                            Vector3(0, 2, 0);
  FlyToLock(lock, hop).Forget();
}

Task<> Key::FlyToLock(Ref<Lock> lock, Vector3 hop) {
  co_await CancelledBy(_collect.Restart());
  SceneTransform& key = keyTransform->Transform();
  if (hop != Transform().Position()) co_await key.MoveTo(hop, 0.2f);
  // Towards the player, spinning, and then down into the lock.
  if (const Ref<Camera> camera = Camera::Main()) {
    const Vector3 up = (camera->Transform().Position() - hop) * 0.25f;
    key.MoveTo(hop + up, 0.3f).Ease(Ease::OutSine).Play();
  }
  co_await _inner->Transform().TurnTo(Vector3(0, 1080, 0), 0.5f).Ease(Ease::OutCubic);
  co_await key.MoveTo(lock->KeyHole().Transform().Position(), 0.3f).Ease(Ease::InSine);
  lock->Unlock().Forget();
  co_await Seconds(0.05f);
  co_await _inner->Transform().TurnTo(Vector3(0, 1170, 0), 0.2f).Ease(Ease::OutBack);
  co_await key.ScaleTo(0.0f, 0.15f);
}

void Key::RemoveDuplicateKeys() {
  for (const Ref<Key>& key : Board().GetKeys(keyIndex)) {
    if (key.Get() != this) key->Vanish();
  }
}

void Key::Vanish() {
  _collected = true;
  _keyGridSpot->ClearGridItem();
  RecordChange();
  keyTransform->Transform().ScaleTo(0.0f, 0.5f).Ease(Ease::OutSine).Play();
}

void Key::Undo() {
  _collect.Cancel();
  _collected = false;
  for (const Ref<SceneObject>& part : {keyTransform, _inner}) {
    part->Transform().StopMotions();
    part->Transform().SetLocalPosition(Vector3(0));
    part->Transform().SetLocalAngles(Vector3(0));
    part->Transform().SetLocalScale(1);
  }
  _keyGridSpot->gridItem = *this;
}

}  // namespace quillmoor
