#pragma once

#include "engine/ui/Input.h"

namespace quillmoor {

/// Makes the things on a little stage answer to taps: `<object> <StageView _scene="…"/>
/// <RenderTextureRaycaster/> </object>`. They need a collider.
class RenderTextureRaycaster : public engine::TouchTarget {
  WIRED
 public:
  engine::Event<engine::SceneObject&> OnClicked;
  void OnTouchClick(engine::Touch& touch) override;
};

}  // namespace quillmoor
