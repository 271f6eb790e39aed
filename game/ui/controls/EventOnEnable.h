#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// Remembers for good that its object was shown once.
class EventOnEnable : public engine::Component {
  REFLECTED
 protected:
  void OnEnable() override;

 private:
  bool onlySendOneEvent = true;
};

}  // namespace quillmoor
