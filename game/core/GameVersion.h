#pragma once

namespace quillmoor {

/// The version of this game, as the stores, the servers and customer support see it.
inline constexpr const char* GameVersion = "1.0.0";

}  // namespace quillmoor
