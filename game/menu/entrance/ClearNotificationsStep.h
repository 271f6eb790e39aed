#pragma once

#include "game/ui/MenuStep.h"
#include "game/ui/PopupParameters.h"

namespace quillmoor {

/// Menu step that removes the notifications that were shown while the player was away. If the player has no
/// lives left, it also asks for permission to send notifications.
class ClearNotificationsStep : public MenuStep {
  REFLECTED
 public:
  engine::Task<bool> Run(engine::Ref<PopupQueue> queue) override;

 private:
  void Show(const PopupParameters& parameters);
  static engine::Task<> RequestPermission(engine::Action<> onClose);
};

}  // namespace quillmoor
