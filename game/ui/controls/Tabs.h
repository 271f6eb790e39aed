#pragma once

#include <vector>

#include "engine/Scene.h"

namespace quillmoor {

class Tab;

/// A bar of equally wide tabs, with a marker that slides under the selected one.
class Tabs : public engine::Component {
  REFLECTED
 public:
  void SelectIndex(int index);

 protected:
  void Awake() override;
  void Start() override;

 private:
  void ShowSelection(float seconds);
  float PlaceOfMarker() const;
  engine::Ref<engine::SceneObject> selected{engine::Optional};
  std::vector<engine::Ref<Tab>> tabs;
  int selectedIndex = 0;
  engine::MotionHandle _updateMotion;
};

}  // namespace quillmoor
