#pragma once

#include "game/ui/MenuStep.h"

namespace quillmoor {

/// Menu step that requests the partner event's state from the server, without waiting for the response.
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
