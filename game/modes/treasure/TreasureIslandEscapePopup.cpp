#include "game/modes/treasure/TreasureIslandEscapePopup.h"

#include "engine/ui/Label.h"
#include "engine/ui/PictureView.h"
#include "game/modes/treasure/TreasureIslandManager.h"

namespace quillmoor {

using namespace engine;

COMPONENT(TreasureIslandEscapePopup, View, _prizeText, _prizeIcon)
OPERATIONS(TreasureIslandEscapePopup, OnEscapeClick, OnContinueClick)

void TreasureIslandEscapePopup::Setup(Action<bool> onEscape) {
  _onEscapeClick = std::move(onEscape);
  const Reward prize = TreasureIslandManager::GetCurrentEscapeReward();
  _prizeText->SetText(prize.GetAmountAsString("x"));
  _prizeIcon->SetPicture(prize.icon());
}

void TreasureIslandEscapePopup::Choose(bool isEscape) {
  Hide();
  std::exchange(_onEscapeClick, nullptr)(isEscape);
}

}  // namespace quillmoor
