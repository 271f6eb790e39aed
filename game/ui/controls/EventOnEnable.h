#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// Saves in the preferences that its object has been shown.
class EventOnEnable : public engine::Component {
  REFLECTED
 protected:
  void OnEnable() override;

 private:
  bool onlySendOneEvent = true;
};

}  // namespace quillmoor
