#pragma once

#include <cstdint>

namespace zephro::offers {

/// How an offer stands. The log, the reports and the testers' screen show the member's name.
enum class FeatureStatus : uint8_t {
  InvalidData,
  Idle,
  TryTrigger,
  Triggered,
  InQueue,
  Shown,
  PurchaseStarted,
  PurchasePaid,
  PurchaseFailed,
  Closed,
  // Of spins alone.
  SpinCompleted,
  SpinLimitedReached,
  RerollPurchaseStarted,
  RerollPurchaseFailed,
  RerollPurchasePaid,
};

}  // namespace zephro::offers
