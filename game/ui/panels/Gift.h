#pragma once

#include <string>

#include "engine/animation/ClipPlayer.h"

namespace quillmoor {

/// A gift box with rewards. Its default clip opens it; the clip's first call marks the moment when the
/// rewards can come out.
class Gift : public engine::Component {
  REFLECTED
 public:
  void PlayAnimation();
  /// Closes the box.
  void ResetAnimation();
  bool IsPlayingAnimation() const { return _animation && _animation->IsPlaying(); }
  /// Waits as long as the box takes to open, counted from now.
  engine::Task<> WaitForAnimation();

  /// Called by the clip when the lid is off.
  void Open();
  engine::Event<> onOpen;

 private:
  engine::Ref<engine::ClipPlayer> _animation{engine::Optional};
  engine::Ref<engine::SceneObject> _burst{engine::Optional};
  std::string _openSound = "sounds/gift";
};

}  // namespace quillmoor
