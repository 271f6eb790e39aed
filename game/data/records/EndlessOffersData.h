#pragma once

#include "game/data/BaseData.h"

namespace quillmoor {

/// How far the player has come in the running endless offer.
class EndlessOffersData : public SavedRecord<EndlessOffersData> {
 public:
  static constexpr const char* kTypeName = "EndlessOffersData";

  void MergeWithOther(const BaseData& other) override;
  /// Does not write the record.
  void Reset();

  int currentTier = 0;
  std::string runningEndlessOffer;
  std::string runningEndlessOfferRewards;
  int64_t lastSeenDate = 0;  // ticks
  bool lastItemReached = false;
  FIELDS(currentTier, runningEndlessOffer, runningEndlessOfferRewards, lastSeenDate, lastItemReached)
};

}  // namespace quillmoor
