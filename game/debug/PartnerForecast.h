#pragma once

namespace quillmoor {

/// Simulates a million spins of the partner event's slot machine, and whole events with the local game
/// server. Prints how many houses players finish, and what they win.
class PartnerForecast {
 public:
  static int Print();
};

}  // namespace quillmoor
