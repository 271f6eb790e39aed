#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/time/DateTime.h"
#include "game/collections/season/RewardProgression.h"
#include "game/data/rewards/Reward.h"

namespace quillmoor {

/// What a season of the pass offers, as a designer wrote it: a file in content/seasons with a line for each
/// tier. The same for all players.
struct SeasonContent {
  /// One side of the pass: a reward for each tier.
  struct Track {
    std::string id, title;
    std::string productId;            // of the store
    bool purchasedByDefault = false;  // the free one
    std::vector<Reward> rewards;
    std::string DisplayName() const;
  };
  static constexpr const char* FREE_TRACK = "free";
  static constexpr const char* PAID_TRACK = "paid";

  /// By its name; null, and reported, when it cannot be read.
  static std::shared_ptr<const SeasonContent> Load(std::string_view id);
  std::string DisplayName() const;

  std::string id;     // hats name it as the season that gives them
  std::string title;  // "t:" and a key of the texts, or the name itself
  int number = 1;     // names a season without a title
  std::string coverImage, figure, sign, theme;
  engine::DateTime dateAvailableUTC, dateExpiresUTC;  // the end does not belong to it any more
  // One that repeats has no dates. It begins anew after so many days, or else months.
  int fallbackDurationDays = 0, fallbackDurationMonths = 1;
  bool forceShowUponFirstAvailable = false;  // who has read what it is gets an offer
  bool doubleKeysViaRV = false;              // a video after a level brings its keys once more
  std::vector<Track> tracks;                 // the free one first
  RewardProgression progression;
  // The bonus bank fills behind the last tier, for those who have its track. With the free one that is
  // everybody.
  std::string bonusBankRequiredTrack = PAID_TRACK;
  int bonusBankKeysPerTier = 0, bonusBankMaxTiers = 0, bonusBankCoinsPerTier = 0;
};

}  // namespace quillmoor
