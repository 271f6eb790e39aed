#pragma once

#include "engine/Scene.h"

namespace engine {
class Label;
class LookPainter;
}  // namespace engine

namespace quillmoor {

/// The number of a tier: gold once it is reached. The first tier has a dot.
class UITierMilestone : public engine::Component {
  REFLECTED
 public:
  void ShowCompleted(int tier) { Show(tier, true); }
  void ShowInProgress(int tier) { Show(tier, false); }

 private:
  void Show(int tier, bool isReached);

  engine::Ref<engine::LookPainter> _ground;
  engine::Ref<engine::Label> _text;
  engine::Ref<engine::SceneObject> _dot;
  std::string _reachedLook = "season-number-reached", _aheadLook = "season-number";
};

}  // namespace quillmoor
