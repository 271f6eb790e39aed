#pragma once

#include "game/play/result/ResultWindow.h"

namespace engine {
class Label;
}

namespace quillmoor {

/// Popup that grants the first retries, shown when the player can use one for the first time.
class RetryTutorialUI : public ResultWindow {
  REFLECTED
 public:
  /// Opens the popup. The claimed retries fly to `balance`, the label with their number.
  void Show(engine::Label& balance);
  void Claim();
  void ForceHide();

 private:
  engine::Task<> HideAnimation();

  engine::Ref<engine::Label> _count, _balance{engine::Optional};
  engine::Ref<engine::SceneObject> _gift;
  bool _claimed = false;
};

}  // namespace quillmoor
