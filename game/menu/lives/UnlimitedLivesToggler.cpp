#include "game/menu/lives/UnlimitedLivesToggler.h"

#include "engine/ui/Label.h"
#include "game/data/PlayerProfile.h"
#include "game/flow/GameFlowManager.h"

namespace quillmoor {

using namespace engine;

COMPONENT(UnlimitedLivesToggler, Component, _minusLives, _unlimitedLives, _unlimitedLivesTimer)

void UnlimitedLivesToggler::Awake() {
  _minusLives->SetActive(false);
  _unlimitedLives->SetActive(false);
  if (!PlayerProfile::Instance().HasControllers()) return;  // opened by a tool
  const Ref<GameFlowManager> flow = FindFirst<GameFlowManager>();
  // Levels of the side modes show no price in lives.
  if (flow && (flow->IsInBusCalendar() || flow->IsInAllStarArena())) return;
  PlayerProfile::Instance().livesController().OnLivesChanged.Add({*this, &UnlimitedLivesToggler::Refresh});
  RefreshEverySecond().Forget();
}

Task<> UnlimitedLivesToggler::RefreshEverySecond() {
  co_await CancelledBy(Life());
  while (true) {
    Refresh();
    co_await Seconds(1);
  }
}

void UnlimitedLivesToggler::Refresh() {
  if (!PlayerProfile::Instance().HasControllers()) return;
  const LivesController& lives = PlayerProfile::Instance().livesController();
  const bool isUnlimited = lives.UnlimitedLivesActive();
  _minusLives->SetActive(!isUnlimited);
  _unlimitedLives->SetActive(isUnlimited);
  if (isUnlimited) _unlimitedLivesTimer->SetText(lives.GetFormattedTimer());
}

}  // namespace quillmoor
