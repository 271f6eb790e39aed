#pragma once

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

  std::vector<Season> seasons;
  bool isPassOwed = false;  // paid for while no season ran
  FIELDS(seasons, isPassOwed)
};

}  // namespace quillmoor
