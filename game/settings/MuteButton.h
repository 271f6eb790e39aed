#pragma once

#include <string>

#include "engine/Scene.h"

namespace engine {
class Label;
}

namespace quillmoor {

/// A small switch for all sound.
class MuteButton : public engine::Component {
  REFLECTED
 public:
  void ToggleMute();

 protected:
  void Start() override { Refresh(); }

 private:
  void Refresh();
  engine::Ref<engine::Label> icon;
  std::string soundOn = "volume_up", soundOff = "volume_off";  // symbols
};

}  // namespace quillmoor
