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
  /// What another phone had in a season that may be here already.
  void Add(const SeasonPassData& progress);

  /// The player has something in it.
  static bool IsBegun(const SeasonPassData& progress);
  // Two phones were in different seasons. While their records are merged this one may not be read yet, so the
  // season that gives way waits beside the records.
  static void Keep(const SeasonPassData& progress);
  static std::vector<SeasonPassData> Kept();
  static void ForgetKept();

  std::vector<Season> seasons;
  bool isPassOwed = false;  // paid for while no season ran
  FIELDS(seasons, isPassOwed)
};

}  // namespace quillmoor
