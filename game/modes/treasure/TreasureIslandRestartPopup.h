#pragma once

#include "game/modes/treasure/TreasureCrewView.h"

namespace quillmoor {

/// Popup after the end of a run, in which the player can start the next run at once or later.
class TreasureIslandRestartPopup : public TreasureCrewView {
  REFLECTED
 public:
  void SetupCallback(engine::Action<> onTryAgain, engine::Action<> onNotNow);
  void Show(bool isInstant) override;
  void OnTryAgainClick();
  void OnNotNowClick();

 private:
  engine::Action<> _onTryAgainClick, _onNotNowClick;
};

}  // namespace quillmoor
