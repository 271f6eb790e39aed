#pragma once

#include <array>
#include <string>

#include "game/data/BoosterType.h"
#include "services/publisher/Analytics.h"

namespace quillmoor {

/// How often one kind of help was taken and offered.
struct AnalyticsHelper {
  int totalUsed = 0, stageUsed = 0;
  int balance = 0;
  bool sale = false;
  int rvs_offered = 0, rvs_used = 0;  // videos

  void Used();
  void ResetStage();
  std::string StageFinishedLogs() const;
  std::string LevelFinishedLogs() const;
};

/// What happened in the player's current level. It tells the publisher how the level began, how each stage
/// ended and how the level did. Levels of the calendar and the arena have no record of their own.
class LevelAnalytics {
 public:
  /// A level of the main road begins. Its number counts from 0, the loop's from 1 behind the ordered levels.
  static void SetupNewLevel(int levelNumber, int ordinalLevelNumber, int loopLevelNumber);
  /// Before the first level, what is counted is lost.
  static LevelAnalytics& GetCurrentLevelAnalytics();
  /// As at the start of the program; for tests.
  static void Forget();

  /// The player sees the board: its time runs from here on.
  void OnLevelStarted();
  /// The next stage begins, or the same one anew.
  void NewStage(int newStageNum);
  void StageFinished(bool wonStage);
  void FinishLevel(bool won);

  void UseCoins(int amt) { _coinsUsed += amt; }
  void UseContinue(bool isFree);
  void UseRetry() { ++_totals.retriesUsed; }
  bool madeIAP = false;

  void BoosterUsed(BoosterType type);
  void BoosterOnSale(BoosterType type) { Booster(type).sale = true; }
  // For a video.
  void BoosterRvOffered(BoosterType type) { OfferVideo(Booster(type)); }
  void BoosterRvUsed(BoosterType type) { UseVideo(Booster(type)); }

  // One more slot in the tray.
  void PurchasableTrayUsed() { _purchasableTray.Used(); }
  void PurchasableTrayRvOffered() { OfferVideo(_purchasableTray); }
  void PurchasableTrayRvUsed() { UseVideo(_purchasableTray); }

  // A full tray, in the variant without an offer to continue.
  void OutOfSpaceShown() { ++_totals.outOfSpaceShown; }
  void NoEGPEndGameClickedAnalytics();
  /// `step` counts the reasons to stay that the player was shown; the last one is `lossAversion`.
  void NoEGPReturnToGameAnalytics(const std::string& step, const std::string& lossAversion);
  void NoEGPLevelQuitAnalytics(bool tryAgain);

 private:
  struct Totals {
    int continuesUsed = 0, retriesUsed = 0, outOfSpaceShown = 0;
  };
  /// Those of the level that this record is about.
  struct BoosterAnalytics : AnalyticsHelper {
    bool unlimitedActive = false;  // when the level began
  };
  BoosterAnalytics& Booster(BoosterType type) { return _boosters.at(static_cast<size_t>(type)); }
  const BoosterAnalytics& Booster(BoosterType type) const { return _boosters.at(static_cast<size_t>(type)); }
  void ReadBoosters();
  void OfferVideo(AnalyticsHelper& help);
  void UseVideo(AnalyticsHelper& help);
  std::string CoinLog() const;
  std::string UnlimitedBoostersLog() const;
  Totals OfThisStage() const;
  services::EventProperties StageProperties(bool wonStage) const;
  services::EventProperties LevelProperties(bool won) const;

  int _levelNumber = 1;  // as the player counts
  int _stageNum = 0;
  int _coinsUsed = 0, _egpCount = 0, _boostersUsed = 0;
  int _videosOffered = 0, _videosUsed = 0;
  Totals _totals, _atStageStart;
  std::array<BoosterAnalytics, 4> _boosters;
  AnalyticsHelper _purchasableTray;
  double _stageStart = 0;
};

}  // namespace quillmoor
