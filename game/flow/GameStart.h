#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// The way from the first frame to the first screen: what the publisher tunes, then the player's records.
class GameStart {
 public:
  static engine::Task<> Run();
};

}  // namespace quillmoor
