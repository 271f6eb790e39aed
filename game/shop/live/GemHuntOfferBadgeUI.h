#pragma once

#include "game/shop/live/OfferBadgeUI.h"

namespace quillmoor {

/// The publisher's offer for the gem hunt. It comes and goes with the hunt.
class GemHuntOfferBadgeUI : public OfferBadgeUI {
  WIRED
 public:
  /// How the publisher calls it.
  static constexpr const char* GEMHUNT_NAME = "POGemhuntOffer";
  /// The player digs, and needs more pickaxes.
  static bool IsDue();

 protected:
  bool CanShow() const override { return IsDue(); }
  engine::TimeSpan TimeLeft() const override;
  /// Whoever needs still more can buy it again.
  void OnStatusChanged(zephro::offers::FeatureStatus, zephro::offers::Feature&) override {}
};

}  // namespace quillmoor
