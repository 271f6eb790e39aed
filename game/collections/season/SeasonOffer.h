#pragma once

#include <optional>

#include "game/data/records/SalesData.h"

namespace quillmoor {

/// Where the player has met the offer of the paid track.
enum class SeasonPassReminderTriggerType : int { SeasonPassTier, SeasonPassButton, OutOfLives, EGP };

/// The paid track as something for sale: when the player is reminded of it, and what the publisher hears.
class SeasonOffer {
 public:
  enum class AnalyticsOfferStep : int {
    OfferPopUp = 1,
    OfferImpression,
    OfferPurchaseStart,
    OfferPurchaseConfirm
  };

  /// The same product as in the shop, at the same price; the season's own when the shop has none. None while
  /// no season runs, or the publisher's shop is still on its way.
  static std::optional<Sale> Find();

  /// The keys have just opened one of the tiers that the publisher has chosen.
  static bool CanShowReminder();
  /// A season has begun that the player has not looked at, and no lesson tells of it.
  static bool CanShowBlockStarted();

  /// The player sees the offer.
  static void OnShown(SeasonPassReminderTriggerType trigger);
  static void OnPaid();
  static void ForgetImpressions();
  static void SendFunnelData(AnalyticsOfferStep step, SeasonPassReminderTriggerType trigger);

 private:
  static inline AnalyticsOfferStep _lastStepSent{};
  /// As this run knows it: 0 until the player sees the offer.
  static inline int _seasonPassImpressionCount = 0;
  /// Where the running purchase was begun. The shop's own tile does not tell.
  static inline SeasonPassReminderTriggerType _purchaseTrigger =
      SeasonPassReminderTriggerType::SeasonPassButton;
};

}  // namespace quillmoor
