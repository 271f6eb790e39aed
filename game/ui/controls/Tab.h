#pragma once

#include "engine/Scene.h"

namespace quillmoor {

class Panel;

/// A tab of a tab bar (`Tabs`). While it is selected, its icon and text are raised and larger, and its panel
/// is shown.
class Tab : public engine::Component {
  REFLECTED
 public:
  void Select();
  void Unselect();
  engine::Event<> onSelect, onUnselect;

 protected:
  void Awake() override { Initialise(); }

 private:
  /// Icon or text of the tab, with its position and scale while the tab is not selected.
  struct Part {
    engine::Ref<engine::SceneObject> object;
    engine::Vector3 place{0}, scale{1};
  };
  void Initialise();
  static void Move(const Part& part, float up, float scale, engine::Ease ease);

  engine::Ref<engine::SceneObject> icon{engine::Optional}, text{engine::Optional};
  float moveUpIconAmount = 12, moveUpTextAmount = 4;
  float scaleIconAmount = 1.12f, scaleTextAmount = 1.1f;
  engine::Ref<Panel> panel{engine::Optional};
  Part _icon, _text;
  bool _initialized = false;
};

}  // namespace quillmoor
