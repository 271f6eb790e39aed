#pragma once

#include <string>
#include <vector>

#include "game/data/BaseData.h"

namespace quillmoor {

/// What the partner event owes the player. A target stands here before the server is asked to mark it as
/// claimed, so that its reward is paid whatever becomes of the answer, and stays here as paid until its event
/// has ended. The last video for tokens stands here, too, so that it is saved together with them.
class PartnerClaimsData : public SavedRecord<PartnerClaimsData> {
 public:
  static constexpr const char* kTypeName = "PartnerClaimsData";
  /// The player's own.
  static PartnerClaimsData& Instance();

  /// An event as the player has it. The server may give an id again: then nobody there is known, and it ends
  /// at another time.
  struct Event {
    std::string id;
    std::string end;  // a binary date as a decimal text
    std::vector<std::string> partnerships;
    FIELDS(id, end, partnerships)
    bool IsSame(const Event& former) const;
  };
  struct Item {
    std::string reward;  // its id in content/rewards
    int amount = 0;
    FIELDS(reward, amount)
  };
  struct Claim {
    std::string eventId, partnershipId;
    int target = 0;
    std::vector<Item> items;
    bool isPaid = false;
    FIELDS(eventId, partnershipId, target, items, isPaid)
    bool IsSame(const Claim& other) const;
  };

  void OnLoaded(const std::string& json) override;
  void MergeWithOther(const BaseData& other) override;

  // These do not write the record.
  /// What stands here already stays as it is.
  void Put(Claim claim);
  /// The event has paid all it owed, and must never come back.
  void End(const Event& event);
  bool HasEnded(const Event& event) const;

  std::vector<Claim> claims;
  std::vector<std::string> endedEvents;  // the ids of `ended`, which is all that former versions know
  std::string lastVideo = "0";           // a binary date as a decimal text
  std::vector<Event> ended;              // the last ones
  FIELDS(claims, endedEvents, lastVideo, ended)

 private:
  void DropEndedClaims();
  /// For former versions.
  void NameEnded();
};

}  // namespace quillmoor
