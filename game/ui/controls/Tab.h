#pragma once

#include "engine/Scene.h"

namespace quillmoor {

class Panel;

/// One place of a tab bar. While it is chosen, its picture and its text stand higher and larger, and its
/// panel shows.
class Tab : public engine::Component {
  REFLECTED
 public:
  void Select();
  void Unselect();
  engine::Event<> onSelect, onUnselect;

 protected:
  void Awake() override { Initialise(); }

 private:
  /// A part of the tab, and where it stands while the tab is not chosen.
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
