#pragma once

#include <string>
#include <vector>

#include "engine/Fields.h"

namespace zephro {

/// What this version of the game knows of the live offers by itself: `content/liveoffers/ZephroLiveSettings`.
struct ZephroLiveSettings {
  std::string version = "3.0.0";  // of the lists that the game can read
  std::string bundleId;           // by which the publisher knows the game
  bool isOfferEnabled = false, isShopEnabled = false;
  /// Where the service is: for players, for the publisher's tests, for developers; and where the shops lie,
  /// for players and for tests. Empty until the publisher names them: then the folder "live-offers" beside
  /// the saved games answers, with "offers.json" and "default.json", the usual shop.
  std::vector<std::string> offerHosts, shopHosts;
  FIELDS(version, bundleId, isOfferEnabled, isShopEnabled, offerHosts, shopHosts)

  /// The service of which a folder plays the part.
  static constexpr const char* kLocalHost = "https://live-offers.quillmoor.example";
  static ZephroLiveSettings Load();
  /// The host of this kind.
  static std::string Choose(const std::vector<std::string>& hosts, int kind);

  /// What the game sells while nothing else was ever heard of.
  static std::string OffersConfig();
  static std::string ShopConfig();
};

}  // namespace zephro
