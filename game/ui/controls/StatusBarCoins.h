#pragma once

#include "engine/Scene.h"

namespace engine {
class Label;
}

namespace quillmoor {

/// The counter to which coins fly: the one on the screen that came last.
class StatusBarCoins : public engine::Component {
  WIRED
 public:
  /// None where no screen has a counter.
  static engine::Ref<StatusBarCoins> Instance();

  /// Counts from one number to the other.
  void AnimateCoins(int from, int to, float duration);

  /// The icon that the coins hit.
  engine::Ref<engine::SceneObject> coinsContainer;
  engine::Ref<engine::Label> coinsText;

 protected:
  void OnEnable() override { _instance = *this; }

 private:
  static inline engine::Ref<StatusBarCoins> _instance;
  engine::MotionHandle _counting;
};

}  // namespace quillmoor
