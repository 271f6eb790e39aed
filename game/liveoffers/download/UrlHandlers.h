#pragma once

#include <string>

namespace zephro {

/// Where the list of offers lies for this player, or for what a tester has chosen on this phone.
class OfferUrlHandler {
 public:
  static std::string GetURL();
};

/// Where the shop lies that the publisher has chosen.
class ShopUrlHandler {
 public:
  static std::string GetURL();
};

}  // namespace zephro
