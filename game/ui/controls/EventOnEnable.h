#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// Remembers for good that its object was shown once.
class EventOnEnable : public engine::Component {
  WIRED
 protected:
  void OnEnable() override;

 private:
  bool onlySendOneEvent = true;
};

}  // namespace quillmoor
