#include "game/lives/UnlimitedLivesToggler.h"

#include "game/data/PlayerProfile.h"
#include "game/flow/GameFlowManager.h"
#include "game/ui/text/CountdownLabel.h"

namespace quillmoor {

using namespace engine;

COMPONENT(UnlimitedLivesToggler, Component, _minusLives, _unlimitedLives)

namespace {

TimeSpan TimeLeft() {
  const PlayerProfile& profile = PlayerProfile::Instance();
  return profile.HasControllers() ? profile.livesController().UnlimitedLivesDuration() : TimeSpan();
}

}  // namespace

void UnlimitedLivesToggler::Awake() {
  _minusLives->SetActive(false);
  _unlimitedLives->SetActive(false);
  if (!PlayerProfile::Instance().HasControllers()) return;  // opened by a tool
  const Ref<GameFlowManager> flow = FindFirst<GameFlowManager>();
  // Levels of the side modes show no price in lives.
  if (flow && (flow->IsInBusCalendar() || flow->IsInAllStarArena())) return;
  CountdownLabel& clock = *Owner().Find<CountdownLabel>();
  clock.Count(&TimeLeft);
  PlayerProfile::Instance().livesController().OnLivesChanged.Add({clock, &CountdownLabel::Refresh});
}

}  // namespace quillmoor
