#pragma once

namespace quillmoor {

class Block;
class GridItem;
class GridSpot;

/// Settles who stands on a spot when a move is taken back.
class SpotOwner {
 public:
  /// The item comes back: a block that has landed there meanwhile makes room.
  static void TakeBack(GridItem& item, GridSpot& spot);
  static void Leave(Block& block);
};

}  // namespace quillmoor
