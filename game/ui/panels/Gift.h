#pragma once

#include <string>

#include "engine/animation/ClipPlayer.h"

namespace quillmoor {

/// A box that rewards come in. Its default clip opens it; the first thing that the clip calls is the moment
/// when the rewards may come out.
class Gift : public engine::Component {
  REFLECTED
 public:
  void PlayAnimation();
  /// Closes the box.
  void ResetAnimation();
  bool IsPlayingAnimation() const { return _animation && _animation->IsPlaying(); }
  /// Until the box is open, counted from now.
  engine::Task<> WaitForAnimation();

  /// The lid is off. Clips call it.
  void Open();
  engine::Event<> onOpen;

 private:
  engine::Ref<engine::ClipPlayer> _animation{engine::Optional};
  engine::Ref<engine::SceneObject> _burst{engine::Optional};
  std::string _openSound = "sounds/gift";
};

}  // namespace quillmoor
