#pragma once

#include "engine/Scene.h"
#include "game/core/PlacementType.h"

namespace quillmoor {

/// The way from a counter of coins to more of them, over the screen on which it stands.
class CoinCount : public engine::Component {
  WIRED
 public:
  void OpenShop();

 private:
  PlacementType placementType = PlacementType::Wallet;  // for the reports
};

}  // namespace quillmoor
