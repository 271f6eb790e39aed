#pragma once

namespace quillmoor {

/// What the stores, the servers and the help desk call this version of the game.
inline constexpr const char* GameVersion = "1.0.0";

}  // namespace quillmoor
