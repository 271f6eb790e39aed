#pragma once

#include <string>

#include "game/modes/treasure/TreasureIslandInstance.h"

namespace quillmoor {

/// Tells the publisher how far players get in a run to the treasure.
class TreasureIslandUtility {
 public:
  static void SendEventImpression(bool isRetry) { SendEvent(0, isRetry); }
  static void SendEventStart(bool isRetry) { SendEvent(1, isRetry); }
  /// Once the run has taken its end.
  static void SendEventFinish() { SendEvent(3, false); }
  static std::string EndReasonToString(TreasureIslandInstance::EEndReason reason);

 private:
  static void SendEvent(int step, bool isRetry);
};

}  // namespace quillmoor
