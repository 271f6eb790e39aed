#pragma once

#include <string>

#include "game/liveoffers/download/ConfigResponse.h"
#include "services/publisher/Analytics.h"

namespace zephro {

struct GameShop;

/// Tells the publisher what players see and tap of its offers and its shop.
class AnalyticsTracker {
 public:
  static void TrackOfferBadgeShown(const std::string& offerId, const std::string& offerName);
  static void TrackOfferBadgeClicked(const std::string& offerId, const std::string& offerName);

  static void TrackShopOpened(const GameShop& shop);
  static void TrackShopClosed(const GameShop& shop);
  /// The player has left before its products had come.
  static void TrackShopOpenFailed();
  /// Where a product stands in the shop, by its id in the phone's store. Empty for what it does not sell, of
  /// which the next two report nothing.
  static services::EventProperties AboutProduct(const GameShop& shop, const std::string& productId);
  /// The same goes along with every event from now on.
  static void SetHeaders(const GameShop& shop, const std::string& productId);
  static void RemoveIAPContextParameters();
  static void TrackShopProductShown(const GameShop& shop, const std::string& productId);
  static void TrackShopProductClicked(const GameShop& shop, const std::string& productId);

  static void TrackOfferConfigStatus(const ConfigResponse& response, const std::string& offerIds);
  static void TrackShopConfigStatus(const ConfigResponse& response, const std::string& shopId);
};

}  // namespace zephro
