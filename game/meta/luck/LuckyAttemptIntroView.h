#pragma once

#include <vector>

#include "engine/Scene.h"

namespace engine {
class Button;
}

namespace quillmoor {

class FadeInOutMotion;
class LuckyAttemptIntroFallingStar;

/// Shows the player the rewards that are about to fall onto the barrels, and waits for a tap.
class LuckyAttemptIntroView : public engine::Component {
  REFLECTED
 public:
  /// `continueCallback` runs when the player continues.
  static void ShowIntro(engine::Action<> continueCallback);
  void Continue();

 private:
  void Begin(engine::Action<> continueCallback);
  void FillStars();
  engine::Task<> Close();

  engine::Ref<FadeInOutMotion> _luckyAttemptIntroFadeInOut;
  engine::Ref<engine::Button> _continueButton;
  std::vector<engine::Ref<LuckyAttemptIntroFallingStar>> _fallingStars;
  engine::Action<> _continueCallback;
};

}  // namespace quillmoor
