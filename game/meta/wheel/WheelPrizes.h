#pragma once

#include "game/data/rewards/Reward.h"

namespace quillmoor {

struct SpinnerDefinition;

/// The eight prizes of a wheel, of which a spin draws one.
class WheelPrizes {
 public:
  static constexpr int kDivisions = 8;

  /// Eight things, none of them a container: only such a wheel can be shown and paid.
  static bool AreWhole(const Reward& wheel);
  /// The division that wins, by the publisher's weights for free and for bought spins. Without a weight for
  /// each division, all are equally likely.
  static int Draw(bool isPaidSpin);
  /// The place of the prize that a free spin of any wheel wins, also of one that cannot be shown.
  static size_t DrawFrom(const Reward& wheel);
  /// Draws the division and pays its prize. Whoever calls this saves.
  static int Pay(const SpinnerDefinition& spin);
  /// The same, and saves it: from here on the player can lose the picture, but not the prize.
  static int DrawAndPay(const SpinnerDefinition& spin);
};

}  // namespace quillmoor
