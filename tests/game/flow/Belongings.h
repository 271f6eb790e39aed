#pragma once

#include <functional>
#include <string>

#include "tests/game/flow/Ledger.h"

namespace quillmoor {

/// How much the player has of whatever the ledger counts.
class Belongings {
 public:
  /// In the running game.
  static Ledger::Balances Now();
  /// After a kill: in the records of this folder.
  static Ledger::Balances OnDisk(const std::string& folder);
  /// The arena's tickets, in its own file. None without an arena.
  static Ledger::Balances TicketsOnDisk(const std::string& folder);

 private:
  static Ledger::Balances Of(const std::function<std::string(const char*)>& textOf);
};

}  // namespace quillmoor
