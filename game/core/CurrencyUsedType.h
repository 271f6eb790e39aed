#pragma once

namespace quillmoor {

/// What the player paid with, as analytics reports it.
enum class CurrencyUsedType : int { iap };

}  // namespace quillmoor
