#pragma once

#include <memory>
#include <string>
#include <vector>

#include "game/data/rewards/Reward.h"

namespace quillmoor {

struct SeasonContent;

/// Pays the player for tiers of the pass: one by one while a season runs, and what is left when it is over.
/// Claims and goods reach the disk together; whoever calls this only shows what is booked.
class SeasonPayout {
 public:
  /// Without a type when there is nothing to claim. A spin is drawn and paid by the wheel, which shows it.
  static Reward Claim(const std::string& trackId, int tier);

  /// What a season that is over still owed.
  struct Leftovers {
    std::shared_ptr<const SeasonContent> season;
    int bonusCoins = 0;
    std::vector<Reward> rewards, hats;
  };
  /// One entry for each season that the player has not heard of since it ended. All of it is paid.
  static std::vector<Leftovers> PayEndedSeasons();

  /// For analytics.
  static void ReportEnd(const std::string& seasonId);
};

}  // namespace quillmoor
