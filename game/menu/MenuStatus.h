#pragma once

#include "engine/Scene.h"

namespace engine {
class Label;
}

namespace quillmoor {

/// What the player has, at the top of the menu: coins, lives, and when the next life comes back.
class MenuStatus : public engine::Component {
  WIRED
 protected:
  void Awake() override;
  void Start() override;

 private:
  void ShowCoins();
  void ShowLives();
  engine::Task<> CountDown();
  engine::Ref<engine::Label> _coins, _lives, _nextLife;
};

}  // namespace quillmoor
