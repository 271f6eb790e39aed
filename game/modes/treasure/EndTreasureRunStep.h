#pragma once

#include "game/data/rewards/Reward.h"
#include "game/ui/MenuStep.h"
#include "game/ui/PopupParameters.h"

namespace quillmoor {

/// Ends a run to the treasure whose time is over, or whose level the player has left.
class EndTreasureRunStep : public MenuStep {
  REFLECTED
 public:
  engine::Task<bool> Run(engine::Ref<PopupQueue> queue) override;

 private:
  void PayTreasure(PopupQueue& queue);
  void Celebrate(const PopupParameters& parameters);

  Reward _share;
  size_t _others = 0;
};

}  // namespace quillmoor
