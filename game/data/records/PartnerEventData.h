#pragma once

#include "engine/time/DateTime.h"
#include "game/data/BaseData.h"

namespace quillmoor {

/// What the player has collected in the running partner event.
class PartnerEventData : public SavedRecord<PartnerEventData> {
 public:
  static constexpr const char* kTypeName = "PartnerEventData";

  void MergeWithOther(const BaseData& other) override;
  void OnLoaded(const std::string& json) override;

  /// Returns `DateTime()` while no event is known.
  engine::DateTime StartDate() const;
  /// Returns `DateTime()` while no event is known.
  engine::DateTime EndDate() const;
  /// Returns true if an event that begins at `start` comes after one that ends at `end`. Accepts a start up
  /// to a minute too early, because the server's times differ a little between responses.
  static bool IsNext(const engine::DateTime& start, const engine::DateTime& end);

  int eventTokens = 0;
  std::string cachedStartDateTime = "0";  // binary dates as decimal texts
  std::string cachedEndDateTime = "0";
  int tokensToCollect = 0;
  bool isEventAcknowledged = false;
  std::string eventId;
  FIELDS(eventTokens, cachedStartDateTime, cachedEndDateTime, tokensToCollect, isEventAcknowledged, eventId)
};

}  // namespace quillmoor
