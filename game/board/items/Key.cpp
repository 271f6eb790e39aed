#include "game/board/items/Key.h"

#include "engine/world/Camera.h"
#include "engine/world/ModelView.h"
#include "game/board/Grid.h"
#include "game/board/PairColours.h"
#include "game/board/SpotOwner.h"
#include "game/board/items/Lock.h"
#include "game/board/level/GameManager.h"
#include "game/board/level/MoveManager.h"

namespace quillmoor {

using namespace engine;

COMPONENT(Key, GridItem, keyTransform, _inner, _floor, audioEventObstaclesKey)

namespace {

/// Returns the position near the camera to which the key flies before it enters its lock, or `otherwise`
/// without a camera.
Vector3 NearCamera(Vector3 otherwise) {
  const Ref<Camera> camera = Camera::Main();
  if (!camera) return otherwise;
  constexpr float kAhead = 40;
  const SceneTransform& eye = camera->Transform();
  return eye.Position() - kAhead * eye.Forward() - Vector3(0, 1, 0);
}

/// Path of a tween that rises quickly at first, but moves evenly sideways.
Vector3 RisingPath(const Vector3& from, const Vector3& to, float fraction) {
  Vector3 place = Blend(from, to, fraction);
  place.y = Blend(from.y, to.y, Eased(Ease::OutSine, fraction));
  return place;
}

}  // namespace

void Key::Awake() {
  _positionOnSpot = keyTransform->Transform().LocalPosition();
  _anglesOnSpot = _inner->Transform().LocalAngles();
}

void Key::SetKeyIndex(int index) {
  keyIndex = index;
  PaintPair(Owner(), *_floor, index);
}

void Key::BlockUnblocked() {
  if (_collected) return;
  if (const Grid::Path path = Board().GetOpenPath(_keyGridSpot)) Collect(*path);
}

void Key::Collect(const GridSpot::Spots& path) {
  _collected = true;
  const Ref<Lock> lock = Board().GetLock(keyIndex);
  if (!lock) return;
  audioEventObstaclesKey.Play(Owner());
  LeaveSpot();
  Game().moveManager->MoveGridItem(*lock);
  RemoveDuplicateKeys();
  std::optional<Vector3> hop;
  if (path.size() > 1) {
    const Vector3 here = Transform().Position();
    hop = here + 3.0f * glm::normalize(path[1]->Transform().Position() - here) + Vector3(0, 2, 0);
  }
  FlyToLock(lock, hop).Forget();
}

void Key::LeaveSpot() {
  if (_keyGridSpot->gridItem.Get() == this) _keyGridSpot->ClearGridItem();
  _floor->Owner().SetActive(false);
  RecordChange();
}

Task<> Key::FlyToLock(Ref<Lock> lock, std::optional<Vector3> hop) {
  co_await CancelledBy(_collect.Restart());
  SceneTransform& key = keyTransform->Transform();
  if (hop) co_await key.MoveTo(*hop, 0.2f);
  key.MoveTo(NearCamera(key.Position()), 0.3f).Along(RisingPath).Play();
  co_await _inner->Transform().TurnTo(Vector3(0, 1080, 0), 0.5f).Ease(Ease::OutCubic);

  // The z axis of the keyhole points out of the lock, so turn the key flat and move it in along z.
  keyTransform->SetParent(lock->KeyHole());
  key.TurnTo(Vector3(0), 0.2f).Play();
  _inner->Transform().TurnTo(Vector3(90, 1080, 0), 0.2f).Play();
  co_await key.MoveLocalTo({0, 0, 1.8f}, 0.2f).Ease(Ease::OutSine);
  co_await key.MoveLocalTo({0, 0, 0.6f}, 0.1f).Ease(Ease::InSine);
  lock->Unlock().Forget();
  co_await Seconds(0.05f);
  co_await key.TurnTo(Vector3(0, 0, -90), 0.3f).Ease(Ease::OutBack);
}

void Key::RemoveDuplicateKeys() {
  for (const Ref<Key>& key : Board().GetKeys(keyIndex)) {
    if (key.Get() != this) key->Vanish();
  }
}

void Key::Vanish() {
  _collected = true;
  LeaveSpot();
  keyTransform->Transform().ScaleTo(0, 0.5f).Ease(Ease::OutSine).Play();
}

void Key::Undo() {
  _collect.Cancel();
  _collected = false;
  keyTransform->SetParentLocally(Owner());
  SceneTransform& key = keyTransform->Transform();
  key.StopMotions();
  key.SetLocalPosition(_positionOnSpot);
  key.SetLocalAngles(Vector3(0));
  key.SetLocalScale(1);
  _inner->Transform().StopMotions();
  _inner->Transform().SetLocalAngles(_anglesOnSpot);
  _floor->Owner().SetActive(true);
  SpotOwner::Restore(*this, *_keyGridSpot);
}

}  // namespace quillmoor
