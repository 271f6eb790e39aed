#pragma once

#include <vector>

#include "game/data/rewards/Reward.h"
#include "game/ui/MenuStep.h"

namespace quillmoor {

/// Menu step that builds the island with blocks that the player has bought, or won from a balloon.
class BuildBoughtBlocksStep : public MenuStep {
  REFLECTED
 public:
  engine::Task<bool> Run(engine::Ref<PopupQueue> queue) override;

 private:
  engine::Task<> Show(int blocks, std::vector<Reward> gifts);
};

}  // namespace quillmoor
