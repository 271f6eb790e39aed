#pragma once

#include "engine/Scene.h"

namespace quillmoor {

class View;

/// Lets a `clock` of the partner event's screens tell how long it still runs. When its time is over while the
/// player looks at the screen, the event ends.
class PartnerEventTimer : public engine::Component {
  REFLECTED
 protected:
  void Awake() override;

 private:
  void OnTick();
  engine::Ref<View> _screen;
};

}  // namespace quillmoor
