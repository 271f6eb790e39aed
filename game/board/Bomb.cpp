#include "game/board/Bomb.h"

#include <array>

#include "engine/physics/Body.h"
#include "engine/physics/Physics.h"
#include "engine/sound/SoundDevice.h"
#include "engine/ui/Label.h"
#include "engine/world/WorldLabel.h"
#include "engine/world/WorldParticles.h"
#include "game/board/Grid.h"
#include "game/play/GameManager.h"

namespace quillmoor {

using namespace engine;

COMPONENT(Bomb, GridItem, speed, explosionForce, explosionRadius, _body, countText, groundExplosion,
          trailParticles)

void Bomb::SetCount() {
  _shakeAmount = count == 1 ? 0.08f : 0;
  if (!countText) return;
  static constexpr std::array kColours = {"#FF3B3B", "#FF3B3B", "#FF7A2E", "#FFB52E", "#FFE36B", "#FFFFFF"};
  const auto colour = static_cast<size_t>(std::clamp<int>(count, 0, kColours.size() - 1));
  countText->SetText(std::to_string(count));
  countText->TheLabel().SetColour(*Colour::FromHtml(kColours[colour]));
  countText->Transform().PunchScale(Vector3(0.4f), 0.3f, {2, 2}).Play();
}

void Bomb::AddCount(int steps) {
  count += steps;
  SetCount();
}

void Bomb::SubtractCount() {
  --count;
  SetCount();
}

void Bomb::PhysicsUpdate() {
  if (_shakeAmount <= 0.01f) {
    if (_shakeCounter > 0) _body->Transform().SetLocalPosition(Vector3(0));
    _shakeCounter = 0;
    return;
  }
  const auto angle = static_cast<float>(_shakeCounter++);
  _body->Transform().SetLocalPosition(_shakeAmount *
                                      Vector3(std::sin(2 * angle), std::abs(std::cos(angle)), 0));
}

void Bomb::BlockUnblocked() {
  if (_state != State::Start) return;
  if (const Grid::Path path = Board().GetOpenPath(_bombGridSpot)) {
    WalkOut(Grid::GetPathCorners(*path)).Forget();
  } else {
    SubtractCount();
    Jump();
    if (count == 0) {
      _state = State::Exploded;
      _shakeAmount = 0.2f;
      CallLater("explode", 0.2f, [this] { Explode(); });
    }
  }
  RecordChange();
}

void Bomb::Jump() {
  Sequence(*this)
      .Append(Transform().MoveLocalYTo(1, 0.1f).Ease(Ease::OutSine))
      .Append(Transform().MoveLocalYTo(0, 0.1f).Ease(Ease::OutBounce))
      .Play();
}

Task<> Bomb::WalkOut(GridSpot::Spots corners) {
  co_await CancelledBy(_moving.Restart());
  _state = State::Unblocking;
  _unblockPath = corners;
  _bombGridSpot->ClearGridItem();
  if (trailParticles) trailParticles->Play();
  for (const Ref<GridSpot>& corner : corners) {
    const Vector3 goal = corner->Transform().Position();
    co_await Transform().MoveTo(goal, glm::distance(Transform().Position(), goal) / speed);
  }
  _state = State::MovingAway;
  constexpr float kFar = 30;
  co_await Transform().MoveTo(Transform().Position() + Vector3(0, 0, kFar), kFar / speed);
  _state = State::Stopped;
}

void Bomb::Explode() {
  SoundDevice::Current()->Play("sounds/explosion");
  if (groundExplosion) groundExplosion->Play();
  const Vector3 here = Transform().Position();
  for (const Ref<Collider>& near : Physics::OverlapSphere(here, explosionRadius)) {
    const Ref<Body> body = near->Owner().Find<Body>();
    if (!body) continue;
    body->SetKinematic(false);
    body->AddExplosion(explosionForce, here, explosionRadius, 3);
  }
  _body->SetActive(false);
  _shakeAmount = 0;
  Game().LoseExplosion();
}

void Bomb::Undo() {
  switch (_state) {
    case State::Undoing:
      return;
    case State::Start:
      return AddCount(1);
    case State::Exploded:
      CancelCall("explode");
      _state = State::Start;
      _body->SetActive(true);
      AddCount(1);
      return Board().PutGridItemsBackInGridSpots();
    case State::Unblocking:
    case State::MovingAway:
    case State::Stopped:
      _bombGridSpot->gridItem = *this;
      WalkBack().Forget();
  }
}

Task<> Bomb::WalkBack() {
  co_await CancelledBy(_moving.Restart());
  _state = State::Undoing;
  if (trailParticles) trailParticles->Stop();
  constexpr float kBackSpeed = 20;
  GridSpot::Spots way = _unblockPath;
  std::ranges::reverse(way);
  way.push_back(_bombGridSpot);
  Transform().SetPosition(way.front()->Transform().Position());
  for (const Ref<GridSpot>& corner : way) {
    const Vector3 goal = corner->Transform().Position();
    co_await Transform().MoveTo(goal, glm::distance(Transform().Position(), goal) / kBackSpeed);
  }
  _state = State::Start;
}

}  // namespace quillmoor
