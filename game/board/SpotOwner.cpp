#include "game/board/SpotOwner.h"

#include "game/board/Block.h"

namespace quillmoor {

using namespace engine;

void SpotOwner::Restore(GridItem& item, GridSpot& spot) {
  const Ref<Block> landed = dynamic_cast<Block*>(spot.gridItem.Get());
  spot.gridItem = item;
  if (landed && landed.Get() != &item) landed->MakeRoom();
}

void SpotOwner::Leave(Block& block) {
  const Ref<GridSpot> spot = std::exchange(block.blockGridSpot, nullptr);
  if (spot && spot->gridItem.Get() == &block) spot->ClearGridItem();
}

}  // namespace quillmoor
