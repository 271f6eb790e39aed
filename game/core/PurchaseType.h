#pragma once

namespace quillmoor {

/// How the player pays for something: `IAP` is a purchase in the store, `RV` a rewarded video.
enum class PurchaseType : int { Coins, Gems, IAP, RV, Free };

}  // namespace quillmoor
