#pragma once

#include <map>
#include <string>
#include <vector>

#include "game/data/records/SeasonPassData.h"

namespace quillmoor {

/// Seasons of the pass that the player has begun and that do not run now. One that is over owes what was
/// earned in it and not claimed; what has been paid is crossed out. One that a wrong clock has skipped goes
/// on from here when its time comes.
class OtherSeasonsData : public SavedRecord<OtherSeasonsData> {
 public:
  static constexpr const char* kTypeName = "OtherSeasonsData";
  /// The player's own.
  static OtherSeasonsData& Instance();

  struct Season {
    SeasonPassData progress;
    int coinsPaid = 0;    // of its bonus bank
    bool isTold = false;  // the player has been told that it is over
    FIELDS(progress, coinsPaid, isTold)
  };

  void MergeWithOther(const BaseData& other) override;

  // These do not write the record.
  /// Null when it is not here.
  Season* Find(const std::string& seasonId);
  /// What has been paid of it before stays crossed out. The oldest ones are forgotten.
  void Put(const SeasonPassData& progress);
  /// What another phone had in a season that may be here already.
  void Add(const SeasonPassData& progress);
  /// Those that another copy or another account knows. Done twice, it is done.
  void TakeInPasses(const OtherSeasonsData& others);
  /// It is owed until `BringPass` finds a season for it. One transaction of the store pays one pass, also
  /// when two phones hear of it before they hear of each other.
  void AddPaidPass(const std::string& transactionId);
  /// False when none is left for this season.
  bool BringPass(const std::string& seasonId);
  /// One season takes over all that the player has in another.
  void MovePasses(const std::string& fromSeason, const std::string& toSeason);
  /// Another phone or another account may have brought a second one to the same season: it is owed again.
  /// False when there is none.
  bool OweSecondPasses(const std::string& seasonId);

  std::vector<Season> seasons;
  /// Each pass that was paid for brings one season: its id, empty while it is owed. They have ids of their
  /// own, so that no old copy of this record brings one twice.
  std::map<std::string, std::string> passes;
  FIELDS(seasons, passes)
};

}  // namespace quillmoor
