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
  /// Draws the division, pays its prize and saves it: from here on the player can lose the picture, but not
  /// the prize.
  static int DrawAndPay(const SpinnerDefinition& spin);
};

}  // namespace quillmoor
