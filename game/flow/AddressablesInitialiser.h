#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// Brings content that was made after this version of the game. Switched off until it is built.
class AddressablesInitialiser {
 public:
  static engine::Task<> Initialise() { co_return; }
};

}  // namespace quillmoor
