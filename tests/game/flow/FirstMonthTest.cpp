#include <cstdio>

#include "tests/game/flow/MonthGame.h"

namespace quillmoor {

using namespace engine;

/// The long run prints what a designer wants to know of each day.
class FirstMonthTest : public MonthGame {
 protected:
  void PrintDay(int day) {
    std::printf("%3d  %5d  %6d %6d %6d  %d", day + 1, Profile().levelData().levelNum + 1,
                ledger->Earned("Coin"), ledger->Spent("Coin"), Profile().currencyData().coins,
                Profile().livesData().livesAmount);
    for (const std::string& view : seen) {
      if (_known.insert(view).second) std::printf(" %s", view.c_str());
    }
    std::puts("");
    std::fflush(stdout);  // it is read while it goes on
    seen.clear();
  }

 private:
  std::set<std::string> _known;
};

TEST_F(FirstMonthTest, NothingHoldsThePlayerAndEachCoinIsAccountedFor) {
  if (IsLong()) std::puts("day  level  earned  spent   has  lives  new screens");
  for (const Moment& moment : Moments()) {
    SCOPED_TRACE(Format("day {}, {} o'clock", moment.day + 1, moment.hour));
    MoveTo(moment);
    Visit();
    EXPECT_EQ(Profile().currencyData().coins, ledger->All()["Coin"]);
    ForgetServerTrouble();
    if (HasFailure()) return;
    if (IsLong() && moment.hour == 20) PrintDay(moment.day);
  }
  if (IsLong()) ledger->Print();
}

}  // namespace quillmoor
