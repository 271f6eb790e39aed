#pragma once

#include "engine/Scene.h"

namespace engine {
class Label;
}

namespace quillmoor {

struct GameNotification;

/// Row for one notification in `DebugNotificationLog`.
class DebugNotification : public engine::Component {
  REFLECTED
 public:
  void Draw(const GameNotification& notification);

 private:
  engine::Ref<engine::Label> titleText, bodyText, idText, deliveryText, remainingText, channelText, groupText;
};

}  // namespace quillmoor
