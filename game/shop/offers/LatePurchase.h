#pragma once

#include "game/ui/MenuStep.h"

namespace quillmoor {

class PopupParameters;

/// A payment has come since the player was here last: the menu shows what it has brought, and opens the pass.
class LatePurchase : public MenuStep {
  WIRED
 public:
  engine::Task<bool> Run(engine::Ref<PopupQueue> queue) override;

 private:
  void Show(const PopupParameters& turn);
};

}  // namespace quillmoor
