#pragma once

#include "game/ui/MenuStep.h"

namespace quillmoor {

/// Requests the partner event's state from the server when the player enters the menu, without waiting for
/// the response.
class RequestPartnerEventStep : public MenuStep {
  REFLECTED
 public:
  engine::Task<bool> Run(engine::Ref<PopupQueue> queue) override;
  bool IsWaiting() const { return _isWaiting; }

 private:
  engine::Task<> Ask();
  bool _isWaiting = false;
};

}  // namespace quillmoor
