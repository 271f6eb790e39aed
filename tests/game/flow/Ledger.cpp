#include "tests/game/flow/Ledger.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>

namespace quillmoor {

using namespace engine;

Ledger::Ledger() {
  for (const char* booster : {"BoosterUndo", "BoosterShuffle", "BoosterExtraSpace", "BoosterMagnet"})
    movements.push_back({.item = booster, .units = 1, .placement = "NewUser"});
}

std::string Ledger::Movement::ToText() const {
  return Format("{} {} at {} {} in level {}", units, item, placement, subPlacement, level);
}

int Ledger::Earned(const std::string& item) const {
  int sum = 0;
  for (const Movement& one : movements) sum += one.item == item ? std::max(0, one.units) : 0;
  return sum;
}

int Ledger::Spent(const std::string& item) const {
  int sum = 0;
  for (const Movement& one : movements) sum -= one.item == item ? std::min(0, one.units) : 0;
  return sum;
}

Ledger::Balances Ledger::All() const {
  Balances all;
  for (const Movement& one : movements) all[one.item] += one.units;
  return all;
}

void Ledger::Print() const {
  std::map<std::string, std::pair<int, int>> places;
  for (const Movement& one : movements) {
    auto& [times, units] =
        places[Format("{} {} {}", one.placement, one.units < 0 ? "takes" : "gives", one.item)];
    ++times;
    units += std::abs(one.units);
  }
  for (const auto& [place, count] : places)
    std::printf("%s: %d in %d times\n", place.c_str(), count.second, count.first);
}

std::optional<std::deque<Ledger::Movement>> Ledger::GoBackTo(const Balances& found) {
  Balances balances = All();
  const auto isThere = [&] {
    return std::ranges::all_of(found, [&](const auto& one) { return balances[one.first] == one.second; });
  };
  for (size_t count = movements.size();; --count) {
    if (isThere()) {
      const auto end = movements.begin() + static_cast<std::ptrdiff_t>(count);
      std::deque<Movement> undone(end, movements.end());
      movements.erase(end, movements.end());
      return undone;
    }
    if (count == 0) return std::nullopt;
    balances[movements[count - 1].item] -= movements[count - 1].units;
  }
}

void Ledger::TrackEvent(const std::string& name, services::EventProperties properties,
                        services::EventProperties) {
  const JsonValue event(std::move(properties));
  if (name == "MadeIAPCustom")
    movements.push_back(
        {.item = kPurchase, .units = 1, .placement = event["productID"].Or(""), .frame = frame});
  if (name != "item_transaction") return;
  const int units = event["units"].Or(0);
  // Those were the player's before anybody told of them.
  if (event["placement"].Or("") == "NewUser" && event["item_name"].Or("").starts_with("Booster")) return;
  movements.push_back({.item = event["item_name"].Or(""),
                       .units = event["direction"].Or("") == "in" ? units : -units,
                       .placement = event["placement"].Or(""),
                       .subPlacement = event["sub_placement"].Or(""),
                       .level = event["level"].Or(""),
                       .frame = frame});
}

}  // namespace quillmoor
