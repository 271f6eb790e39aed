#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// Shows two texts alternately on one badge, such as "NEW" and "-50%".
class BadgeTween : public engine::Component {
  REFLECTED
 protected:
  void Start() override { ShowFirst(true); }
  void Update() override;

 private:
  void ShowFirst(bool isFirst);
  float _delayInSeconds = 0;  // since the last change
  engine::Ref<engine::SceneObject> _text1, _text2;
};

}  // namespace quillmoor
