#pragma once

#include "engine/Scene.h"

namespace engine {
class Label;
}

namespace quillmoor {

/// A text that always tells how many coins the player has.
class CoinCountUI : public engine::Component {
  WIRED
 protected:
  void Start() override { ShowCoins(); }
  void OnEnable() override;
  void OnDisable() override;

 private:
  void ShowCoins();
  engine::Ref<engine::Label> coinText{engine::Optional};
};

}  // namespace quillmoor
