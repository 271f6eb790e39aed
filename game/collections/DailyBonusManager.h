#pragma once

#include "engine/time/DateTime.h"
#include "game/core/NullableSingletonBehaviour.h"

namespace quillmoor {

/// Decides when the balloons of the day may be played, and calls the player back when they wait. A day begins
/// at midnight in UTC, for all players at once.
class DailyBonusManager : public NullableSingletonBehaviour<DailyBonusManager> {
  WIRED
 public:
  /// Preference: 1 once the balloons have asked for the permission to send notifications.
  static constexpr const char* DailyBonusNotificationKey = "DailyBonusPermissionAsk";
  static constexpr int NotificationAmount = 2;

  /// Raised when the balloons of a day have been collected.
  static engine::Event<>& onMinigameComplete();

  static bool IsActive() { return HasRequirements() && IsBonusAvailable(); }
  /// The feature is on, and the player has come far enough.
  static bool HasRequirements();
  static bool IsBonusAvailable();
  static engine::DateTime GetDateNextAvailableBonus();
  /// The first moment of all time before the first bonus.
  static engine::DateTime GetLastCompletedTime();
  /// The same time, or never when it lies more than a day ahead: the clock was wrong then, and would lock the
  /// balloons for years.
  static engine::DateTime Believable(engine::DateTime completed);

  /// Today's balloons are over.
  static void CompleteMinigame();

  /// At most once, whatever the player answers.
  static engine::Task<> AskForNotificationPermission();
  static bool IsNotifPermissionAsked();
  static void SetNotifPermissionAsked(bool isAsked);

 protected:
  void Awake() override;

 private:
  static bool IsOn();
  /// The game is left: one reminder for the next day with balloons, and one for the day after.
  static void ScheduleDailyBonusNotification();
};

}  // namespace quillmoor
