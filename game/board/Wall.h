#pragma once

#include "game/board/GridItem.h"

namespace quillmoor {

/// Fills a spot for good. The board's rim shows it; a hidden one is only an obstacle.
class Wall : public GridItem {
  WIRED
 public:
  bool hidden = false;

  void Undo() override {}
  bool IsUndoing() override { return false; }
  engine::Ref<GridSpot> GetGridSpot() override { return {}; }
  void Setup(engine::Ref<GridSpot>, const ZoneDataDiorama*) override {}
};

}  // namespace quillmoor
