#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "game/data/config/meta/CollectionsRemoteConfig.h"

namespace quillmoor {

/// Reports what players get out of packs, and how their sets and albums fill. Nothing is sent while no album
/// runs.
class CollectionsAnalytics {
 public:
  struct Placements {
    static constexpr const char* LevelComplete = "LevelComplete";
    static constexpr const char* FreePack = "FreePack";
    static constexpr const char* Tutorial = "Tutorial";
    static constexpr const char* Debug = "Debug";
  };

  /// Ties the reports of one pack together: "2025-03-01 17:04:59_Large".
  static std::string GeneratePackId(CardPackSize cardPackSize);
  /// Before anything is collected.
  static void TrackOpenPackAnalyticsEventsBefore(const std::string& packId, const std::string& placement,
                                                 CardPackSize packSize,
                                                 const std::vector<uint32_t>& cardsReceived,
                                                 const std::vector<uint32_t>& repeatedCards);
  /// The new cards are in the album.
  static void TrackOpenPackAnalyticsEventsAfter(const std::string& packId,
                                                const std::vector<uint32_t>& newCards);
  static void TrackSetCompletion(uint32_t setId);
  static void TrackCollectionCompletion();
};

}  // namespace quillmoor
