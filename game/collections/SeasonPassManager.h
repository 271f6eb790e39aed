#pragma once

#include <memory>
#include <optional>
#include <string>

#include "engine/time/TimeSpan.h"
#include "game/core/NullableSingletonBehaviour.h"
#include "game/core/PlacementType.h"
#include "game/data/records/SeasonPassData.h"

namespace quillmoor {

class SeasonCalendar;
class SeasonPass;
struct SeasonDates;

/// Chooses the running season of the pass, keeps the player's progress in it, and tells the rest of the game
/// how it stands. While none runs, or the player has not come far enough, everything answers as if there were
/// no pass.
class SeasonPassManager : public NullableSingletonBehaviour<SeasonPassManager> {
  WIRED
 public:
  /// The pass, the id of its track, and whether the player has it now.
  static inline engine::Event<const SeasonPass&, const std::string&, bool> OnTrackPurchase;
  /// The player has paid for a pass, be it for this season or for the next one.
  static inline engine::Event<> OnPaid;
  /// Keys or claims have changed, or another season runs.
  static inline engine::Event<> OnProgress;

  SeasonPassManager();
  ~SeasonPassManager() override;

  /// A pass runs and is open to the player.
  static bool available();
  /// The player has the paid track.
  static bool Premium();
  /// The season runs at this moment. One that has ended is `available` until the next visit to the menu.
  static bool IsRunning();
  /// The player can buy the paid track now.
  static bool IsForSale() { return IsRunning() && !Premium(); }
  /// Null while none runs. It may run before the player can see it.
  static SeasonPass* current();
  /// Of the running pass.
  static engine::TimeSpan TimeLeft();

  /// Time has passed: a season that is over makes room for the next one. The menu asks for it at each visit.
  static void UpdateSeasonPass();
  /// Whoever changes the running pass calls this.
  static void SaveProgress();

  /// Shows at once what the pass has to say, or the pass itself, and ends when that is closed. False when
  /// there is nothing, as while no pass runs or its screen is open.
  static engine::Task<bool> ShowInMenu();
  /// Opens the pass over the menu: at once with a callback, which always runs; else after what is open there.
  static void ShowPanel(engine::Action<> onClose);

  /// The player has the track and has come as far as this reward on it. It may have been claimed already.
  static bool IsRewardReached(const std::string& trackId, const std::string& rewardId);
  /// The player has paid for the pass. When none runs, or the player has this one, the next one brings it;
  /// whoever calls this saves. What was not paid in the store has no transaction.
  static bool UnlockPaidTrack(const std::string& transactionId = "");
  /// The store tells of an old payment again. False when no season runs that it could open.
  static bool RestorePaidTrack();
  static void SetPurchased(const std::string& trackId, bool isPurchased);
  /// Offers the track for money.
  static void PromptTrackPurchase(const std::string& trackId);

  /// A won level moves the pass on, and so may a video after it.
  static void AddLevelCurrency(PlacementType placement);
  static int CurrencyPerLevel();

  /// Where a season stands whose items are offered; one that is not known is still to come.
  enum class Season { Coming, Running, Over };
  static Season SeasonOf(const std::string& seasonId);
  /// Of the seasons with dates of their own.
  static bool IsActiveSeason(const std::string& seasonId);
  /// Of two passes the one that began later; null when neither is known.
  static const SeasonPassData* GetNewerSeasonPassData(const SeasonPassData& first,
                                                      const SeasonPassData& second);
  static std::optional<SeasonDates> FindSeason(const std::string& seasonId);

  /// The tier of which the player was reminded last, or which was reached before the game began.
  int tierLastSeen = 0;

 private:
  const SeasonCalendar& Calendar();
  void BringUpToDate();
  void ChangeTo(const std::optional<SeasonDates>& season);
  static void BringPaidPass();
  static void UpdateAlerts();
  static void AddCurrencyWithAnalytics(int amount, PlacementType placement);

  int currencyPerLevel = 1;
  std::unique_ptr<SeasonCalendar> _calendar;
  std::unique_ptr<SeasonPass> _currentPass;
};

}  // namespace quillmoor
