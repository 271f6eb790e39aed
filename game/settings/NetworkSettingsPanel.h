#pragma once

#include "engine/Scene.h"

namespace engine {
class Label;
}

namespace quillmoor {

/// Shows the id by which the game server and the help desk know the player. There is none until the phone has
/// reached the server once.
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
