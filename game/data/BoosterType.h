#pragma once

namespace quillmoor {

/// The boosters that the player owns and uses in a level.
enum class BoosterType : int { Undo, Shuffle, ExtraSpace, Magnet };

}  // namespace quillmoor
