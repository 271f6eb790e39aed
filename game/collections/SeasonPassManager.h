#pragma once

#include <string>

#include "engine/Scene.h"
#include "engine/time/TimeSpan.h"
#include "game/core/PlacementType.h"
#include "game/data/records/SeasonPassData.h"

namespace quillmoor {

class SeasonPass;

/// Chooses the running season pass. Switched off until it is built.
class SeasonPassManager {
 public:
  /// The pass, the id of its track, and whether the player has bought it.
  static inline engine::Event<const SeasonPass&, const std::string&, bool> OnTrackPurchase;

  /// A pass runs and is open to the player.
  static bool available() { return false; }
  /// The player has the paid track.
  static bool Premium() { return false; }
  /// Of the running pass.
  static engine::TimeSpan TimeLeft() { return {}; }
  /// Shows at once what the pass has to say, and ends when that is closed. False when there is nothing, as
  /// while no pass runs or its screen is open.
  static engine::Task<bool> ShowInMenu() { co_return false; }
  /// Opens the pass over the menu.
  static void ShowPanel(engine::Action<> /*onClose*/) {}
  /// The player has the track and has come as far as this reward on it. It may have been claimed already.
  static bool IsRewardReached(const std::string& /*trackId*/, const std::string& /*rewardId*/) {
    return false;
  }
  /// The player has paid for the running pass. False when none runs; whoever calls this saves.
  static bool UnlockPaidTrack() { return false; }
  /// Offers the track for money.
  static void PromptTrackPurchase(const std::string& /*trackId*/) {}
  /// A won level moves the pass on, and so may a video after it.
  static void AddLevelCurrency(PlacementType) {}
  /// Where a season stands whose items are offered; one that is not known is still to come.
  enum class Season { Coming, Running, Over };
  static Season SeasonOf(const std::string&) { return Season::Coming; }

  static bool IsActiveSeason(const std::string&) { return false; }
  /// Of two passes the one that began later; null when neither is known.
  static const SeasonPassData* GetNewerSeasonPassData(const SeasonPassData&, const SeasonPassData&) {
    return nullptr;
  }
};

}  // namespace quillmoor
