#pragma once

#include <string>

#include "engine/Scene.h"

namespace engine {
class Animator;
}

namespace quillmoor {

/// A house that two friends build. It grows with each target that they reach: "State" runs from -1, where
/// nobody is yet, to 3, where it is finished.
class PartnerEventProgressElement : public engine::Component {
  WIRED
 public:
  /// The template that it was made from.
  void Initialise(std::string id) { elementId = std::move(id); }
  /// It stands there as it was left.
  void Show(bool show);
  /// With a transition one sees it grow.
  void SetAnimationState(int state, bool showTransition);

  std::string elementId;

 private:
  engine::Ref<engine::Animator> _animator;
  int _state = -1;
};

}  // namespace quillmoor
