#pragma once

#include "engine/Scene.h"

namespace engine {
class Group;
}

namespace quillmoor {

class DailyBonusMinigame;

/// The screen with the balloons of the day. First their seller comes in and lets them rise.
class DailyBonusUI : public engine::Component {
  WIRED
 public:
  /// Opens it when balloons wait, and only once.
  static void ShowIntro();

 private:
  engine::Task<> CreateRenderTexture();
  void ShowCanvasGroup(bool isShown);

  engine::Ref<DailyBonusMinigame> _minigame;
  engine::Ref<engine::Group> _introTexture;  // the bunch in the seller's hand
  float _arrivalSeconds = 0.767f;
  float _riseSeconds = 2.5f;
};

}  // namespace quillmoor
