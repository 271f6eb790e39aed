#pragma once

#include "game/ui/widgets/WidgetControllerUser.h"

namespace engine {
class Label;
}

namespace quillmoor {

/// Menu badge of the video meter. It shows how many videos the player has watched today, and the time until
/// the next day. A red dot means that the player has not opened the meter today.
class RVMeterBadge : public WidgetControllerUser {
  REFLECTED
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
