#pragma once

namespace quillmoor {

/// How something is paid.
enum class PurchaseType : int { Coins, Gems, IAP, RV, Free };

}  // namespace quillmoor
