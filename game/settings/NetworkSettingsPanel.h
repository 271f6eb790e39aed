#pragma once

#include "engine/Scene.h"

namespace engine {
class Label;
}

namespace quillmoor {

/// Shows the player's id, which the support team asks for. Hidden until the device has connected to the game
/// server once.
class NetworkSettingsPanel : public engine::Component {
  REFLECTED
 public:
  void Show();

 protected:
  void Start() override { Show(); }

 private:
  engine::Ref<engine::Label> _idText;
};

}  // namespace quillmoor
