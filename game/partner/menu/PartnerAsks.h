#pragma once

#include "game/ui/MenuStep.h"

namespace quillmoor {

/// The menu asks the server how the partner event stands. It does not wait for the answer.
class PartnerAsks : public MenuStep {
  WIRED
 public:
  engine::Task<bool> Run(engine::Ref<PopupQueue> queue) override;
  bool IsWaiting() const { return _isWaiting; }

 private:
  engine::Task<> Ask();
  bool _isWaiting = false;
};

}  // namespace quillmoor
