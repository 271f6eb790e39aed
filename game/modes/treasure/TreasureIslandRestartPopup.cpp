#include "game/modes/treasure/TreasureIslandRestartPopup.h"

#include "game/modes/treasure/TreasureIslandManager.h"

namespace quillmoor {

using namespace engine;

COMPONENT(TreasureIslandRestartPopup, TreasureCrewView)
OPERATIONS(TreasureIslandRestartPopup, OnTryAgainClick, OnNotNowClick)

void TreasureIslandRestartPopup::SetupCallback(Action<> onTryAgain, Action<> onNotNow) {
  _onTryAgainClick = std::move(onTryAgain);
  _onNotNowClick = std::move(onNotNow);
}

void TreasureIslandRestartPopup::Show(bool isInstant) {
  SetupAvatars(TreasureIslandManager::opponents());
  View::Show(isInstant);
}

void TreasureIslandRestartPopup::OnTryAgainClick() {
  Hide();
  std::exchange(_onTryAgainClick, nullptr)();
}

void TreasureIslandRestartPopup::OnNotNowClick() {
  Hide();
  std::exchange(_onNotNowClick, nullptr)();
}

}  // namespace quillmoor
