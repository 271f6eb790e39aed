#pragma once

#include <set>
#include <string>

#include "engine/time/DateTime.h"
#include "tests/game/flow/DeliveredGame.h"
#include "tests/game/flow/Ledger.h"

namespace quillmoor {

/// A new player's first weeks, with the real calendar: some visits a day, a level each. The store, videos
/// and the server are in another mood each time.
class MonthGame : public DeliveredGame {
 protected:
  MonthGame();
  ~MonthGame() override;
  void StartServices() override;
  void Look() override;
  void OnFrame() override { ledger->LookAtSilentGoods(); }

  struct Moment {
    int day = 0, hour = 0;  // the first day is 0
    int level = 0;          // to which the player has come meanwhile; 0 for nobody's help
  };
  /// The whole month in a long run, else some moments of it at which much is new.
  static std::vector<Moment> Moments();
  static bool IsLong();

  /// The next visit begins then.
  void MoveTo(const Moment& moment);
  /// From the start of the game until the level after the next one runs.
  void Visit();
  /// What the log says of a server that was not there.
  void ForgetServerTrouble();
  engine::DateTime Now() const;
  /// The game that has ended at this moment starts again a little later.
  void GoOnFrom(engine::DateTime end);

  std::shared_ptr<Ledger> ledger = engine::MakeLiving<Ledger>();
  std::set<std::string> seen;  // screens
  /// What the menu did by itself on this visit: right after the start, and after the level.
  std::string atStart, afterLevel;

 private:
  void GoOn();

  engine::Log::Listener _former;
  engine::DateTime _start;
  int _level = 0;
  bool _hasPlayed = false;
};

}  // namespace quillmoor
