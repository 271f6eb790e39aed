#pragma once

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
  static void OnPaid();
  static void SendFunnelData(PiggyAnalyticsOfferStep step);
  static PiggyTriggerLocation Trigger() { return _piggyTriggerLocation; }

 private:
  static inline PiggyTriggerLocation _piggyTriggerLocation{};
};

}  // namespace quillmoor
