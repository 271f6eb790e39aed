#pragma once

#include "game/ui/widgets/WidgetControllerUser.h"

namespace engine {
class Label;
}

namespace quillmoor {

/// The video meter's place on the menu: how many videos the player has watched today, and for how long the
/// others wait. A red mark says that it has not been opened yet.
class RVMeterBadge : public WidgetControllerUser {
  WIRED
 public:
  void Open();

 protected:
  void Start() override;

 private:
  void UpdateVisibility();

  engine::Ref<engine::Label> _progressText;
  bool _isOn = true;
};

}  // namespace quillmoor
