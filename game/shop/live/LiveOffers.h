#pragma once

#include "game/ui/MenuStep.h"

namespace quillmoor {

/// Menu step that opens one of the live offers.
class LiveOffers : public MenuStep {
  REFLECTED
 public:
  engine::Task<bool> Run(engine::Ref<PopupQueue> queue) override;

 private:
  bool Offer();
  engine::Task<> OfferLate();
};

}  // namespace quillmoor
