#include "game/menu/MenuStatus.h"

#include "engine/ui/Label.h"
#include "game/data/PlayerProfile.h"

namespace quillmoor {

using namespace engine;

COMPONENT(MenuStatus, Component, _lives, _nextLife)

void MenuStatus::Awake() {
  PlayerProfile& profile = PlayerProfile::Instance();
  if (profile.HasControllers()) profile.livesController().OnLivesChanged.Add({*this, &MenuStatus::ShowLives});
}

void MenuStatus::Start() {
  CountDown().Forget();
}

Task<> MenuStatus::CountDown() {
  co_await CancelledBy(Life());
  while (true) {
    ShowLives();
    co_await Seconds(1);
  }
}

void MenuStatus::ShowLives() {
  const PlayerProfile& profile = PlayerProfile::Instance();
  if (!profile.HasControllers()) return;
  const LivesController& lives = profile.livesController();
  const bool isUnlimited = lives.UnlimitedLivesActive();
  _lives->SetText(isUnlimited ? "∞" : ToText(PlayerProfile::Instance().livesData().livesAmount));
  if (isUnlimited || !lives.AreLivesFull()) {
    _nextLife->SetText(lives.GetFormattedTimer());
  } else {
    _nextLife->SetKey("Generic.Full");
  }
}

}  // namespace quillmoor
