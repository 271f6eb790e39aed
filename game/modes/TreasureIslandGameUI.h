#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// Shows after a level how far the player has come on the way to the island. Switched off until it is built.
class TreasureIslandGameUI {
 public:
  static void Show(bool /*won*/, const engine::Action<>& onFlowComplete) { onFlowComplete(); }
};

}  // namespace quillmoor
