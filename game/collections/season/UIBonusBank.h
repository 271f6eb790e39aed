#pragma once

#include "engine/Scene.h"

namespace engine {
class Label;
}

namespace quillmoor {

class UIProgressBarSliced;

/// The bonus bank at the end of the pass: what is in it, and how it fills. A tap explains it.
class UIBonusBank : public engine::Component {
  REFLECTED
 public:
  void Redraw();
  void OnClick();

 private:
  engine::Ref<engine::Label> lblExplanation;
  engine::Ref<UIProgressBarSliced> _progressBar;
  engine::Ref<engine::SceneObject> imgLock;
};

}  // namespace quillmoor
