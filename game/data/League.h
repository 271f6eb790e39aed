#pragma once

namespace quillmoor {

/// The weekly leagues from the lowest on. Lists by league have one entry for each.
enum class League : int { None = -1, Bronze, Silver, Gold, Emerald, Ruby, Diamond };

}  // namespace quillmoor
