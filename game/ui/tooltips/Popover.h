#pragma once

#include "engine/Scene.h"

namespace engine {
class ClipPlayer;
class Label;
}  // namespace engine

namespace quillmoor {

class MoveInOutUI;

/// A speech bubble at a fixed place on the screen, with a caret at one of three places.
class Popover : public engine::Component {
  REFLECTED
 public:
  enum class CaretDirection : int32_t { TopLeft, TopRight, Bottom, None };

  CaretDirection Direction() const { return _direction; }
  void SetDirection(CaretDirection direction);
  virtual void Show();
  virtual void Hide();
  virtual void SetActive(bool active) { active ? Show() : Hide(); }
  virtual void SetAnimating(bool animating);

  engine::Ref<engine::Label> lblText{engine::Optional};

 protected:
  void Awake() override { SetDirection(_direction); }

 private:
  CaretDirection _direction = CaretDirection::Bottom;
  engine::Ref<MoveInOutUI> moveInOut;
  engine::Ref<engine::ClipPlayer> animation{engine::Optional};
  engine::Ref<engine::SceneObject> caretTopLeft{engine::Optional}, caretTopRight{engine::Optional},
      caretBottom{engine::Optional};
};

}  // namespace quillmoor
