#pragma once

#include "engine/Scene.h"

namespace engine {
class Label;
}

namespace quillmoor {

struct GameNotification;

/// A row of the list of notifications.
class DebugNotification : public engine::Component {
  REFLECTED
 public:
  void Draw(const GameNotification& notification);

 private:
  engine::Ref<engine::Label> titleText, bodyText, idText, deliveryText, remainingText, channelText, groupText;
};

}  // namespace quillmoor
