#pragma once

namespace quillmoor {

/// With what the player paid, for analytics.
enum class CurrencyUsedType : int { iap };

}  // namespace quillmoor
