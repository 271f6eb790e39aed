#pragma once

#include "engine/Scene.h"
#include "game/data/rewards/Reward.h"

namespace engine {
class Button;
}

namespace quillmoor {

/// Lists what is in a reward, in a tooltip, when the player taps it.
class OpenDetailsButton : public engine::Component {
  REFLECTED
 public:
  engine::Ref<engine::Button> btn() const;
  void Click();

  Reward reward;

 private:
  engine::Ref<engine::SceneObject> caretTarget{engine::Optional};  // itself, when there is none
  bool showOnTop = true;
};

}  // namespace quillmoor
