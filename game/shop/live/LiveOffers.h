#pragma once

#include "game/ui/MenuStep.h"

namespace quillmoor {

/// The player has come back to the menu: one of the publisher's offers may open now.
class LiveOffers : public MenuStep {
  WIRED
 public:
  engine::Task<bool> Run(engine::Ref<PopupQueue> queue) override;

 private:
  bool Offer();
  engine::Task<> OfferLate();
};

}  // namespace quillmoor
