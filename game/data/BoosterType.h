#pragma once

namespace quillmoor {

/// The four helps that the player can use in a level.
enum class BoosterType : int { Undo, Shuffle, ExtraSpace, Magnet };

}  // namespace quillmoor
