#pragma once

#include "game/modes/treasure/TreasureCrewView.h"

namespace quillmoor {

/// A run is over. The player sets off again at once, or leaves it for later.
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
