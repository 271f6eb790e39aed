#pragma once

#include "engine/Scene.h"

namespace engine {
class Box;
}

namespace quillmoor {

/// Stretches a line on the screen between two objects, even while they move.
class LineScaler : public engine::Component {
  REFLECTED
 public:
  bool IsVisible() const;
  /// Shows or hides the line together with the object at which it begins.
  void SetVisible(bool visible);
  /// Sets the object at which the line begins.
  void SetStart(engine::Ref<engine::SceneObject> start) { pointA = start; }
  void EnsurePivot();
  void UpdateLine();

 protected:
  void Awake() override { EnsurePivot(); }
  void LateUpdate() override;

 private:
  engine::Ref<engine::Box> rectTransform{engine::Optional};
  engine::Ref<engine::SceneObject> pointA{engine::Optional}, pointB{engine::Optional};
  engine::Vector2 _pivot{0, 0.5f};
};

}  // namespace quillmoor
