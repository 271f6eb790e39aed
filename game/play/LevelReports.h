#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// What the start and the end of a level mean for the player: what is counted, what is paid, and how far the
/// player has come.
class LevelReports : public engine::Component {
  WIRED
 public:
  /// False where a tool plays: then nothing is counted or paid.
  static bool HasPlayer();

 protected:
  void Awake() override;
  void Start() override;
  void OnDestroy() override;

 private:
  void OnStarted();
  void OnGameOver(bool won);
  static bool IsOnMainRoad();
  static void AddAttempt();
  static void OnWon();
  static void OnLost();
  static void AskForRating();
  static void TellFeaturesOfWin();
  static void TellCalendarOfWin();
  static void TellFeaturesOfLoss();
  static void CollectCoins();
  /// From the board: what unused helpers have become.
  static void CollectInGameRewards();
  /// The level taught something: it is not taught again.
  static void ReportTutorial();
  bool _hasWon = false;
};

}  // namespace quillmoor
