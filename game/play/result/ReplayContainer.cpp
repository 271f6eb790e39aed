#include "game/play/result/ReplayContainer.h"

#include "engine/ui/Label.h"
#include "game/data/PlayerProfile.h"
#include "game/events/LiveOpManager.h"
#include "game/events/StreakMeter.h"
#include "game/events/piggyrace/LOPiggyRace.h"
#include "game/flow/GameFlowManager.h"
#include "game/meta/wand/MagicWandController.h"
#include "game/meta/wand/MagicWandSlider.h"
#include "game/modes/arena/AllStarArenaManager.h"
#include "game/play/result/GameOverUI.h"
#include "game/play/result/LivesUIPopupController.h"
#include "game/ui/motion/RefusalShake.h"

namespace quillmoor {

using namespace engine;

COMPONENT(ReplayContainer, ResultWindow, _headerText, _lives, _timer, _unlimited, _hearts, _wandPlace,
          _magicWand, rectPiggyStreak, piggyStreakMeter)
OPERATIONS(ReplayContainer, TryAgain, GoHome)

void ReplayContainer::OnEnable() {
  const Ref<GameOverUI> gameOver = GameOverUI::Instance();
  if (!gameOver) return;
  if (GameFlowManager::Instance()->IsInAllStarArena()) {
    _headerText->SetKey("AllStarArena.ChallengeFailed", AllStarArenaManager::levelIndex() + 1);
  } else {
    _headerText->SetKey("Generic.LevelFailed", gameOver->levelNumber() + 1);
  }
  ShowLives();
  const bool hasWand = MagicWandController::CanShowMagicWandSlider();
  _wandPlace->SetActive(hasWand);
  if (hasWand) _magicWand->AnimateLose();
  ShowPiggyStreak();
}

void ReplayContainer::ShowPiggyStreak() {
  // Events ignore calendar levels, so `recentlyLostStreak` would be that of an earlier level.
  const bool isCounted = !GameFlowManager::Instance()->IsInBusCalendar();
  const LOPiggyRace* race = isCounted ? LiveOpManager::GetActive<LOPiggyRace>() : nullptr;
  const int streak = race ? race->recentlyLostStreak : 0;
  rectPiggyStreak->SetActive(streak > 0);
  piggyStreakMeter->SetStreak(streak);
}

void ReplayContainer::Update() {
  ShowLives();
}

void ReplayContainer::ShowLives() {
  PlayerProfile& profile = PlayerProfile::Instance();
  if (!profile.HasControllers()) return;
  const LivesController& lives = profile.livesController();
  const bool isUnlimited = lives.UnlimitedLivesActive();
  _unlimited->SetActive(isUnlimited);
  _lives->Owner().SetActive(!isUnlimited);
  _lives->SetNumber(profile.livesData().livesAmount);
  if (lives.AreLivesFull() && !isUnlimited) {
    _timer->SetKey("Generic.Full");
  } else {
    _timer->SetText(lives.GetFormattedTimer());
  }
}

void ReplayContainer::TryAgain() {
  if (!IsChoiceHeld()) GameOverUI::Instance()->livesUI().TryAgain();
}

void ReplayContainer::ShakeHearts() {
  RefusalShake::Show(*_hearts);
}

void ReplayContainer::GoHome() {
  GameOverUI::Instance()->livesUI().LoadMainMenuAfterFS();
}

}  // namespace quillmoor
