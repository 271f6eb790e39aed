#pragma once

#include <string>

namespace quillmoor {

/// When the player is reminded of a full piggy bank, and what the publisher hears about its offer.
class PiggyOffer {
 public:
  enum class PiggyTriggerLocation : int { FullPiggy, PiggyBadge };
  enum class PiggyAnalyticsOfferStep : int {
    OfferPopUp = 1,
    OfferImpression,
    OfferPurchaseStart,
    OfferPurchaseConfirm
  };

  static bool CanShowPiggy();
  /// Holds the next reminder back for a while.
  static void OnReminded();

  /// The player sees the piggy for sale.
  static void OnShown(PiggyTriggerLocation trigger);
  /// Perhaps so late that another piggy is for sale by now.
  static void OnPaid(const std::string& productId);
  static void SendFunnelData(PiggyAnalyticsOfferStep step);
  static PiggyTriggerLocation Trigger() { return _piggyTriggerLocation; }

 private:
  static void Track(PiggyAnalyticsOfferStep step, const std::string& productId);

  static inline PiggyTriggerLocation _piggyTriggerLocation{};
};

}  // namespace quillmoor
