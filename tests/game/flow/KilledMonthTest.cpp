#include <unistd.h>

#include <algorithm>
#include <map>
#include <sstream>

#include "engine/ui/Input.h"
#include "game/core/SavedFiles.h"
#include "game/flow/NetworkManager.h"
#include "game/gifts/PaidGifts.h"
#include "services/server/LocalCopies.h"
#include "tests/game/flow/MonthGame.h"
#include "tests/game/flow/MortalDisk.h"

namespace quillmoor {

using namespace engine;

namespace {

/// The phone ends the program, whatever it is doing.
struct Killed {};

/// Between two kills, on the average; the game's time runs faster.
constexpr int kSeconds = 60;

}  // namespace

/// The same month for a player whose phone ends the game again and again, without a word and always at
/// another moment: in any frame, between two files, or right after something was paid.
class KilledMonthTest : public MonthGame {
 protected:
  ~KilledMonthTest() override {
    End();
    SavedFiles::Use(folder.Path());  // or the preferences would ask for this disk later
  }

  void Play(const Moment& moment) {
    MoveTo(moment);
    while (!HasFailure()) {
      try {
        return Visit();
      } catch (const Killed&) {
        LookAtFiles();
        Restart();
      }
    }
  }

  void OnFrame() override {
    WaitForFiles();
    if (disk.IsDead() || IsNextFrameAfterPayment()) throw Killed();
    _messagesBefore = messages.size();
    if (++ledger->frame % kFramesOfSecond == 0) LookAtRecords();
    _secondsLeft -= Clock::Frame();
    if (_secondsLeft > 0) return;
    _secondsLeft = 1e9;
    switch (random.Below(3)) {
      case 0:
        throw Killed();
      case 1:
        _paymentsBefore = ledger->movements.size();
        break;
      case 2:
        disk.KillAfter(1 + random.Below(3));
    }
  }

  /// What the player has been told is on the disk, and nothing that never was.
  void LookAtFiles() {
    const auto undone = ledger->GoBackTo(OnDisk());
    if (!undone) {
      ADD_FAILURE() << "The balances on the disk never were." << Difference(OnDisk());
    } else if (!disk.IsDead()) {
      for (const Ledger::Movement& one : *undone) {
        EXPECT_GE(one.frame + 1, ledger->frame) << "was told and then lost: " << one.ToText();
      }
      LookForForgottenRecords();
    }
  }
  void Restart() {
    const DateTime now = Now();
    disk.KillAfter(0);
    Drop();
    Input::Reset();
    messages.resize(std::min(messages.size(), _messagesBefore));
    disk.Revive();
    SavedFiles::Use(folder.Path());
    GoOnFrom(now);
    _paymentsBefore = SIZE_MAX;
    _records = _earlierRecords = {};
    _secondsLeft = random.Below(2 * kSeconds);
  }

  static Ledger::Balances Of(const CurrencyData& purse, const BoosterData& boosters) {
    const auto gifts =
        std::ranges::count_if(purse.transactions, &PaidGifts::IsGift, &PaidPurchase::transactionId);
    return {{"Coin", purse.coins},
            {"BoosterUndo", boosters.boosterUndo},
            {"BoosterShuffle", boosters.boosterShuffle},
            {"BoosterExtraSpace", boosters.boosterTray},
            {"BoosterMagnet", boosters.boosterMagnet},
            {Ledger::kPurchase, static_cast<int>(std::ssize(purse.transactions) - gifts)}};
  }
  static Ledger::Balances Owned() { return Of(Profile().currencyData(), Profile().boosterData()); }
  Ledger::Balances OnDisk() {
    services::LocalCopies files(folder.Path(), disk);
    CurrencyData purse;
    BoosterData boosters;
    FromJson(files.Get(CurrencyData::kTypeName).data, purse);
    FromJson(files.Get(BoosterData::kTypeName).data, boosters);
    return Of(purse, boosters);
  }
  std::string Difference(const Ledger::Balances& found) {
    std::string text;
    Ledger::Balances told = ledger->All();
    for (const auto& [item, units] : found) {
      if (told[item] != units) text += Format("\n{}: has {}, was told of {}", item, units, told[item]);
    }
    return text;
  }

  MortalDisk disk;

 private:
  static constexpr int kFramesOfSecond = 60;
  using Records = std::map<std::string, std::string>;

  /// However slow this machine's disk is, the same files are there.
  void WaitForFiles() {
    const Ref<NetworkManager> network = FindFirst<NetworkManager>();
    while (!disk.IsDead() && network && network->storage->IsWriting()) {
      usleep(100);
      loop->Step(0);
    }
  }
  bool IsNextFrameAfterPayment() const {
    return ledger->movements.size() > _paymentsBefore &&
           ledger->movements[_paymentsBefore].frame < ledger->frame;
  }

  /// All that are saved, as the player has them now.
  Records Present() {
    Records records;
    if (!Profile().dataInitialized) return records;
    std::istringstream lines(disk.Read(folder.Path() + "/records.txt").value_or(""));
    for (std::string line; std::getline(lines, line);) {
      const std::string type = line.substr(0, line.find(' '));
      if (const BaseData* record = Profile().FindRecord(type)) records[type] = record->ToJson();
    }
    return records;
  }
  void LookAtRecords() {
    _earlierRecords = std::move(_records);
    _records = Present();
  }
  /// What has been so for a second was written.
  void LookForForgottenRecords() {
    services::LocalCopies files(folder.Path(), disk);
    for (const auto& [type, text] : Present()) {
      if (_records[type] == text && _earlierRecords[type] == text) {
        EXPECT_EQ(files.Get(type).data, text) << type << " was changed but never written";
      }
    }
  }

  Records _records, _earlierRecords;
  double _secondsLeft = kSeconds / 2;
  size_t _paymentsBefore = SIZE_MAX, _messagesBefore = 0;
};

TEST_F(KilledMonthTest, ThePlayerHasWhatWasGivenLessWhatWasSpent) {
  for (const Moment& moment : Moments()) {
    SCOPED_TRACE(Format("day {}, {} o'clock", moment.day + 1, moment.hour));
    Play(moment);
    EXPECT_EQ(Difference(Owned()), "");
    std::erase_if(messages,
                  [](const std::string& message) { return message.starts_with("Oakmere Failure"); });
    if (HasFailure()) return;
  }
}

}  // namespace quillmoor
