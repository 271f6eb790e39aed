#pragma once

#include "engine/animation/Curve.h"
#include "game/modes/treasure/TreasureCrewView.h"

namespace engine {
class Group;
class Label;
}  // namespace engine

namespace quillmoor {

/// Popup before a run in which the opponents appear one after another.
class TreasureIslandFindingPlayersPopup : public TreasureCrewView {
  REFLECTED
 public:
  void SetupOnContinue(engine::Action<> callback) { _onContinue = std::move(callback); }
  void Show(bool isInstant) override;
  /// Closes the popup, also during the animation.
  void OnContinueClick();

 private:
  void PlayAnimation();
  void CountUp(int players);

  engine::Ref<engine::Label> _playerCounterText;
  engine::Ref<engine::Group> _continueText;
  engine::Curve _matchmakingCurve;
  engine::Action<> _onContinue;
  int _lastSound = 0;
  std::vector<engine::MotionHandle> _motions;
};

}  // namespace quillmoor
