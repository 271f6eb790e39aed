#include "game/events/streakrace/LOVisualStreakRace.h"

#include <algorithm>

#include "engine/Random.h"
#include "engine/world/Camera.h"
#include "engine/world/WorldParticles.h"
#include "game/core/audio/SoundManager.h"
#include "game/core/haptics/Haptics.h"
#include "game/events/Arrivals.h"
#include "game/events/streakrace/StreakRacePlayerBalloon.h"
#include "game/events/streakrace/StreakRaceSnapshot.h"

namespace quillmoor {

using namespace engine;

COMPONENT(LOVisualStreakRace, Component, balloons, cam, podiumPos, _summit, particlesConfetti, oldVisuals,
          newVisuals, Backgrounds, _skies, _arrivals, _cameraRise, useSoundEffects, useHaptics)

void LOVisualStreakRace::SetUp(const StreakRaceSnapshot& race, bool isNewVisual) {
  for (const Ref<SceneObject>& thing : oldVisuals) thing->SetActive(!isNewVisual);
  for (const Ref<SceneObject>& thing : newVisuals) thing->SetActive(isNewVisual);
  SetBackground(isNewVisual ? race.stage : 0);
  for (size_t i = 0; i < balloons.size(); ++i) {
    balloons[i]->Owner().SetActive(i < race.players.size());
    if (i >= race.players.size()) continue;
    balloons[i]->useSoundEffects = useSoundEffects;
    balloons[i]->useHaptics = useHaptics;
    balloons[i]->ShowAs(race.players[i], race.target);
    if (race.isNew && i > 0) balloons[i]->HideBelowGround();
  }
}

void LOVisualStreakRace::SetBackground(int index) {
  const int shown = std::min(index, static_cast<int>(Backgrounds.size()) - 1);
  for (int i = 0; i < std::ssize(Backgrounds); ++i)
    Backgrounds[static_cast<size_t>(i)]->SetActive(i == shown);
  const auto sky = static_cast<size_t>(std::max(shown, 0)) * 2;
  if (sky + 1 >= _skies.size()) return;
  const Ref<Camera> camera = cam->FindBelow<Camera>();
  camera->top = _skies[sky];
  camera->bottom = _skies[sky + 1];
}

Task<> LOVisualStreakRace::Arrive() {
  std::vector<Task<>> arrivals;
  for (const Ref<StreakRacePlayerBalloon>& balloon : Arrivals::Others(balloons)) {
    co_await Seconds(Arrivals::Pause(_arrivals));
    arrivals.push_back(balloon->SpawnFromGround());
  }
  co_await AllOf(std::move(arrivals));
}

Task<> LOVisualStreakRace::Move(StreakRaceSnapshot race) {
  std::vector<Task<>> moves;
  for (size_t i = 0; i < std::min(balloons.size(), race.players.size()); ++i)
    moves.push_back(balloons[i]->Move(race.players[i].streak));
  co_await AllOf(std::move(moves));
}

size_t LOVisualStreakRace::WinnerOf(const StreakRaceSnapshot& race) {
  if (race.hasPlayerWon) return 0;
  std::vector<size_t> first;
  for (size_t i = 1; i < race.players.size(); ++i) {
    if (race.players[i].streak >= race.target) first.push_back(i);
  }
  return first.empty() ? 1 : first[static_cast<size_t>(Random::Int(0, static_cast<int>(first.size())))];
}

Task<> LOVisualStreakRace::Crown(StreakRaceSnapshot race) {
  const size_t winner = WinnerOf(race);
  if (winner >= std::min(balloons.size(), race.players.size())) co_return;
  for (size_t i = 0; i < std::min(balloons.size(), race.players.size()); ++i) {
    if (i == winner || race.players[i].streak < 1) continue;
    balloons[i]->PopBalloon();
    balloons[i]->FallDown().Forget();
  }
  constexpr float kAbove = 2;
  _summit->SetActive(true);
  const Vector3 podium = podiumPos->Transform().LocalPosition();
  cam->Transform()
      .MoveLocalYTo(cam->Transform().LocalPosition().y + _cameraRise, 0.5f)
      .Ease(Ease::InOutSine)
      .Play();
  co_await balloons[winner]->FlyTo(podium + Vector3(0, kAbove, 0));
  co_await balloons[winner]->LandOn(podium);
  particlesConfetti->Play();
  if (useHaptics) Haptics::HapticLight();
  if (winner == 0 && useSoundEffects) SoundManager::PlayWin();
}

}  // namespace quillmoor
