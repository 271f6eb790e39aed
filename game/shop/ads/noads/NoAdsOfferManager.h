#pragma once

#include <optional>
#include <string>

#include "engine/Scene.h"
#include "engine/time/DateTime.h"
#include "game/data/records/SalesData.h"

namespace quillmoor {

/// The menu's offer of a game without advertising: either that alone, bought with one tap on its badge, or a
/// bundle that is there for some days.
class NoAdsOfferManager {
 public:
  /// Ads are gone, whoever sold that.
  static inline engine::Event<> onPurchaseComplete;
  static void OnPurchaseComplete();

  /// Gives the offer its end. At each visit to the menu.
  static void Init();
  static bool HasRequirements();
  static bool IsEnabled();
  static bool IsVariantA();
  static bool IsVariantB();
  static engine::TimeSpan TimeLeft();

  /// Whether the bundle may open by itself. Asking begins the day in which it opens a few times.
  static bool IsShowPopupOnMainMenuOpening();
  /// It has opened by itself.
  static void IncreasePopupTrigger();

  /// What the offer sells. The bundle holds what the publisher has put into it, whichever product that is;
  /// one tap on the badge buys the product as it is.
  static std::optional<Sale> SaleNow(IAPPlacementType placement);
  /// By how much it is cheaper than its parts: 0.5 is half.
  static float Discount();

  // The way to a purchase, for the reports.
  enum class Step : int { OfferPopUp = 1, OfferImpression, OfferPurchaseStart, OfferPurchaseConfirm };
  static void TrackOfferFunnel(Step step);
  enum class StepA : int { ShopPurchase = 1, ShopPurchaseConfirm };
  static void VariantAFunnelEvent(StepA step);

 private:
  static bool IsOfferValidToday();
  static bool IsTriggerCapReached();
};

}  // namespace quillmoor
