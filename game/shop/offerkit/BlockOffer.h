#pragma once

#include "game/shop/offerkit/CommonOffer.h"

namespace quillmoor {

/// An offer for players who are at a certain point of this game.
class BlockOffer : public CommonOffer {
  WIRED
 public:
  bool IsAvailable(const std::vector<std::string>& requiredTags, bool ignoreLastShown) override;
  bool IsSpecial() const override { return special; }

 private:
  bool FitsLevel() const;

  int onlyUnderLives = 6, onlyOverLives = -1;  // these four bounds lie outside the range
  int onlyBeforeDioramaZone = std::numeric_limits<int>::max(), onlyAfterDioramaZone = -1;
  float onlyUnderCurrentDioramaPercentage = 1, onlyOverCurrentDioramaPercentage = 0;
  int onlyUnderPiggy = std::numeric_limits<int>::max(), onlyOverPiggy = 0;
  bool onlyAfterHardLevel = false, notAfterHardLevel = false;
  bool special = false;               // for who tells such offers from the others
  std::string offerRemoteConfigName;  // the publisher's switch for it
};

}  // namespace quillmoor
