#pragma once

#include "engine/Scene.h"
#include "game/data/rewards/Reward.h"

namespace engine {
class Button;
}

namespace quillmoor {

/// Shows a tooltip with the contents of a reward when the player taps it.
class OpenDetailsButton : public engine::Component {
  REFLECTED
 public:
  engine::Ref<engine::Button> btn() const;
  void Click();

  Reward reward;

 private:
  engine::Ref<engine::SceneObject> caretTarget{engine::Optional};  // if null, this object
  bool showOnTop = true;
};

}  // namespace quillmoor
