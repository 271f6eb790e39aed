#pragma once

#include "engine/Scene.h"

namespace engine {
class Label;
}

namespace quillmoor {

/// The player's lives at the top of the menu, and when the next one comes back.
class MenuStatus : public engine::Component {
  WIRED
 protected:
  void Awake() override;
  void Start() override;

 private:
  void ShowLives();
  engine::Task<> CountDown();
  engine::Ref<engine::Label> _lives, _nextLife;
};

}  // namespace quillmoor
