#pragma once

#include <optional>
#include <string>

#include "engine/Scene.h"
#include "game/data/config/shop/EndlessOffersRemoteConfig.h"
#include "game/data/records/SalesData.h"
#include "game/shop/endless/EndlessChain.h"

namespace quillmoor {

class PopupParameters;

/// Offers that are a chain of gifts, videos and things for sale: each step opens with the one before. One of
/// them runs at a time. The player goes on where they were, with the steps that were there at the beginning,
/// until the publisher's list says that it is over.
class EndlessOffersManager {
 public:
  /// One has begun, or the player is through with it.
  static inline engine::Event<> onStateChanged;

  /// The offer that runs for the player; null when there is none.
  static const EndlessOffersRemoteConfig* current();
  static bool HasOffer() { return current() != nullptr; }
  /// Of the player's run, as they were at its beginning.
  static const EndlessChain& Steps();
  /// What the player can take now; null when no offer runs.
  static const SpecialSaleItemInfo* CurrentStep();
  /// By its id, or by that of a player's run. It may be asked before the player's level is known.
  static bool IsOfferActive(const std::string& offerId);

  /// Begins an offer when none runs and one is due.
  static void UpdateState();
  /// The menu may open it by itself: once a day, while its next step can be taken.
  static bool CanShow();
  /// For the reports: who opens it.
  static PopupParameters CreateParameters(const std::string& source);
  /// The menu's queue has its turn.
  static void OpenPopup(const PopupParameters& parameters);
  /// The player has asked for it.
  static void OpenPopup(const std::string& source);

  /// The present step as it is sold.
  static Sale SaleNow();
  /// What a payment brings of which nobody has written down what was sold. None for an unknown product.
  static std::optional<Sale> FindSale(const std::string& productId);
  /// A step is paid, and its goods follow at once. Changes and queues the records, but shows nothing.
  static void OnItemPurchased(const Sale& sale);
  /// Pays out a step that costs no money. False when it is not the player's next one.
  static bool OnNonIAPItemPurchased(int index);

  /// None while no offer runs.
  static engine::TimeSpan GetTimeRemaining();
  /// The offer's own picture of this kind, or the usual one.
  static engine::SceneObject& CreateCurrentThemeObject(engine::Ref<engine::SceneObject> parent,
                                                       const std::string& fallback,
                                                       const std::string& suffix);
};

}  // namespace quillmoor
