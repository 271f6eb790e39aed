#pragma once

#include "engine/Scene.h"

namespace engine {
class Label;
}

namespace quillmoor {

/// The bar over a running level.
class LevelHud : public engine::Component {
  WIRED
 public:
  void OpenSettings();

 protected:
  void Awake() override;
  void Start() override;

 private:
  void ShowCoins();

  engine::Ref<engine::Label> coinCount;
};

}  // namespace quillmoor
