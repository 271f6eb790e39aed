#pragma once

#include "game/data/rewards/Reward.h"
#include "game/ui/MenuStep.h"
#include "game/ui/PopupParameters.h"

namespace quillmoor {

/// Menu step that ends a run to the treasure if its time is over or the player has left its level.
class EndTreasureRunStep : public MenuStep {
  REFLECTED
 public:
  engine::Task<bool> Run(engine::Ref<PopupQueue> queue) override;

 private:
  void GrantTreasure(PopupQueue& queue);
  void Celebrate(const PopupParameters& parameters);

  Reward _share;
  size_t _others = 0;
};

}  // namespace quillmoor
