#include "game/board/BlockFigure.h"

#include "engine/animation/Animator.h"

namespace quillmoor {

using namespace engine;

COMPONENT(BlockFigure, Component, _figure, _model, _dust, _sleep, facePitch)

namespace {

// Tiles of the picture of faces.
enum Face {
  Smile,
  Laugh,
  Left,
  Right,
  Blink,
  Worried,
  Effort,
  Cheer,
  Bored,
  BoredLeft,
  BoredBlink,
  Asleep = 12,
  AsleepOh
};

constexpr float kWalkPitch = 48, kTrayPitch = 54;

}  // namespace

void BlockFigure::Awake() {
  // Neighbours must not breathe and blink as one.
  const Vector3 place = Transform().Position();
  _chance = static_cast<uint32_t>(place.x * 7919 + place.z * 104729 + 1e6f) | 1u;
  _untilGlance = static_cast<float>(_chance % 97) / 30.0f;
  _figure->Play(_figure->CurrentState(), static_cast<float>(_chance % 89) / 89.0f);
  SetMood(_mood);
}

void BlockFigure::SetColour(engine::Colour colour) {
  _colour = colour;
  _model->colour = colour;
  _dust->tint = {1, 1, 1, 0.85f};
}

void BlockFigure::SetMood(Mood mood) {
  _mood = mood;
  const bool isFree = mood == Mood::Awake;
  _figure->SetValue("asleep", !isFree);
  // Who has a free way stands out at once.
  _model->light = isFree ? 1.06f : 0.80f;
  _model->grey = isFree ? 0 : 0.10f;
  _figure->Transform().ScaleTo({1, isFree ? 1.0f : 0.94f, 1}, 0.2f).Ease(Ease::OutBack).Play();
  if (isFree) SetSnoring(false);
  _glance = 0;
  ShowFace();
}

void BlockFigure::ShowFace() {
  _model->facePitch = facePitch;
  if (_isWalking || _isWorried) {
    _model->face = _isWalking ? Laugh : Worried;
    return;
  }
  static constexpr int kAwake[] = {Smile, Blink, Left, Smile, Blink, Right, Laugh, Blink};
  static constexpr int kBored[] = {Bored, BoredBlink, BoredLeft, BoredBlink};
  static constexpr int kAsleep[] = {Asleep, AsleepOh};
  switch (_mood) {
    case Mood::Awake:
      _model->face = kAwake[_glance % 8];
      break;
    case Mood::Bored:
      _model->face = kBored[_glance % 4];
      break;
    case Mood::Asleep:
      _model->face = kAsleep[_glance % 2];
      break;
  }
}

void BlockFigure::Update() {
  _untilGlance -= Clock::Frame();
  if (_untilGlance <= 0) LookAround();
}

void BlockFigure::LookAround() {
  ++_glance;
  ShowFace();
  _chance = _chance * 1664525u + 1013904223u;
  const bool isBlinking = _model->face == Blink || _model->face == BoredBlink;
  _untilGlance = isBlinking ? 0.11f : 1.4f + static_cast<float>(_chance >> 24) / 90.0f;
}

Task<> BlockFigure::Walk(std::vector<Vector3> way, float cellsASecond) {
  co_await CancelledBy(_moving.Restart());
  const SwitchedOn walking(_isWalking);
  facePitch = kWalkPitch;
  SetMood(Mood::Awake);
  _figure->SetValue("speed", 1.0f);
  _dust->Play();
  const Finally stop([this] {
    _figure->SetValue("speed", 0.0f);
    _dust->Stop();
  });
  for (const Vector3 place : way) {
    const Vector3 from = Transform().Position();
    const float length = glm::distance(from, place);
    if (length < 0.001f) continue;
    // It leans into its way but keeps its face to the player.
    const float turn = 28 * (place.x - from.x) / length;
    _figure->Transform().TurnTo(Vector3(0, turn, 0), 0.08f).Play();
    co_await Transform().MoveTo(place, length / cellsASecond);
  }
  _figure->Transform().TurnTo(Vector3(0), 0.1f).Play();
}

Task<> BlockFigure::JumpTo(Vector3 world, float height, float seconds) {
  co_await CancelledBy(_moving.Restart());
  const SwitchedOn walking(_isWalking);
  facePitch = kTrayPitch;
  _figure->Trigger("jump");
  ShowFace();
  co_await Transform().JumpTo(world, height, seconds).Ease(Ease::InOutSine);
  Land();
}

void BlockFigure::Land() {
  _figure->Transform().PunchScale({0.14f, -0.2f, 0.14f}, 0.35f, {3, 1}).Play();
  _isWalking = false;
  _glance = 0;
  _untilGlance = 0.8f;
  ShowFace();
}

void BlockFigure::Refuse() {
  _isWorried = true;
  ShowFace();
  CallLater("calm", 0.7f, [this] {
    _isWorried = false;
    ShowFace();
  });
  _figure->Transform().StopMotions();
  _figure->Transform().SetLocalPosition({0, 0, 0});
  _figure->Transform().PunchPosition({0.09f, 0, 0}, 0.4f, {5, 1}).Play();
}

Task<> BlockFigure::Pop() {
  _figure->Trigger("pop");
  co_await Seconds(_figure->LengthOf("pop"));
}

}  // namespace quillmoor
