#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// Several things share one place and show one after another, from first to last; the last one stays. Each
/// is switched off at the start, and again by itself when it finds that it has nothing to tell.
class TakeTurns : public engine::Component {
  WIRED
 protected:
  void Start() override;

 private:
  engine::Task<> ShowAll();
  float _seconds = 4.2f;  // for each
};

}  // namespace quillmoor
