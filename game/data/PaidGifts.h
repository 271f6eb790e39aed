#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/Scene.h"

namespace quillmoor {

/// Which of the server's gifts the player has had. Their ids are saved together with the goods, so none comes
/// twice, however often the server offers it.
class PaidGifts {
 public:
  static bool Has(const std::string& giftId);
  /// Saves what `pay` gives the player. Nothing happens for a gift that the player has had.
  static void Pay(const std::string& giftId, const std::function<void()>& pay);
  /// A gift that this version of the game knows only in part is paid part by part, each under an id of its
  /// own.
  static std::string PartOf(const std::string& giftId, const std::string& item) {
    return giftId + "/" + item;
  }
  /// Tells the server, once everything is saved, and again and again until it has heard.
  static engine::Task<> Confirm(std::string giftId);
  /// Gifts stand among the player's purchases, but nobody has bought them.
  static bool IsGift(std::string_view transactionId);
};

}  // namespace quillmoor
