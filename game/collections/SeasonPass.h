#pragma once

#include <string>
#include <vector>

#include "game/data/records/SeasonPassData.h"

namespace quillmoor {

/// One season's pass, with a free and a paid track.
class SeasonPass {
 public:
  struct Track {
    SeasonPassData::TrackData Serialize() const { return saved; }
    SeasonPassData::TrackData saved;
    bool purchasedByDefault = false;  // the free one
  };
  /// Null when there is none.
  const Track* GetTrackById(const std::string& trackId) const {
    for (const Track& track : tracks) {
      if (track.saved.id == trackId) return &track;
    }
    return nullptr;
  }

  std::string id;
  bool startPopupSeen = false;
  bool seen = false;
  bool seenPremium = false;
  int currency = 0;
  int currencyLastCollected = 0;
  std::vector<Track> tracks;
};

}  // namespace quillmoor
