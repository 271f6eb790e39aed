#pragma once

#include <algorithm>
#include <string>

#include "engine/time/DateTime.h"
#include "game/core/SingletonBehaviour.h"
#include "game/core/time/DayOfWeekExtensions.h"
#include "game/data/rewards/Reward.h"

namespace quillmoor {

/// Counts the videos that the player watches for the meter: each fills a step of its bar and brings what
/// stands there. At the player's midnight all steps are there again.
class RVMeterManager : public SingletonBehaviour<RVMeterManager> {
  WIRED
 public:
  /// What is kept of the day, as a preference.
  class JSON {
   public:
    static constexpr const char* DATE_FORMAT = "yyyy-MM-dd";
    JSON() { Reset(); }
    engine::DateTime DateLocal() const;
    bool Expired() const;
    void Reset();

    std::string _dateLocal;
    int watchCount = 0;
    bool viewed = false;
    FIELDS(_dateLocal, watchCount, viewed)
  };

  bool Available() const;
  /// Once in a while the menu reminds of it.
  bool CanShowRvMeter() const;
  int WatchCount() const { return std::max(_data.watchCount, PaidToday()); }
  int TotalPerDay() const;
  bool RewardsExhausted() const { return WatchCount() >= TotalPerDay(); }
  /// The player has opened it today.
  bool Viewed() const { return _data.viewed; }
  /// From 0 to 1.
  float Progress() const { return PlaceOf(WatchCount()); }
  /// Where so many videos stand on the bar.
  float PlaceOf(int videos) const;
  /// What a step brings, counted from 0; empty for one that brings nothing.
  Reward RewardOf(int step) const;
  engine::TimeSpan TimeRemaining() const;

  /// Opens the meter, and moves the menu on when it has closed.
  void OpenPopup(engine::Action<> onClose);
  /// The player sees it.
  void OnOpened();
  /// A video was watched to its end: pays the step and saves that before anything shows.
  void WatchRV();

  /// For developers: as if nothing had been watched today.
  void ResetData();

  /// A new day has begun.
  engine::Event<> OnEventExpired;

 protected:
  void Start() override;

 private:
  void Initialize();
  void Load();
  void Save() const;
  static int PaidToday();
  static void Pay(const Reward& reward);
  engine::Task<> WatchDay();

  static constexpr const char* PREF = "rvmeter";
  std::string availableDays = "MTWRFAU";  // the letters of the weekdays
  std::string rewards;                    // the id of a bundle: its parts are the steps, one for each video
  std::string _popup;
  float expirationCheckInterval = 5;  // seconds
  JSON _data;
  bool _initialized = false;
};

}  // namespace quillmoor
