#pragma once

#include <cstdint>
#include <string>

namespace quillmoor {

/// Changes and saves how far the player is in the running endless offer.
class EndlessOfferController {
 public:
  void EndlessOfferStart(const std::string& id, const std::string& rewards);
  /// So many steps are taken.
  void EndlessOfferAddTier(int amount);
  /// Another offer may run.
  void EndlessOfferReset();
  /// When the player has seen it, in ticks of local time.
  void EndlessOfferUpdateTimeSince(int64_t time);
  /// The player is through with it.
  void EndlessOfferLastItemReached();
  bool IsCurrentTierFree() const;

 private:
  static void Save();
};

}  // namespace quillmoor
