#pragma once

#include "engine/Scene.h"

namespace quillmoor {

class View;

/// Shows the partner event's remaining time in a `clock`. Ends the event if its time runs out while the
/// screen is open.
class PartnerEventTimer : public engine::Component {
  REFLECTED
 protected:
  void Awake() override;

 private:
  void OnTick();
  engine::Ref<View> _screen;
};

}  // namespace quillmoor
