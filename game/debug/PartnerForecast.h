#pragma once

namespace quillmoor {

/// Spins the slot machine of the partner event a million times, and lives through events with the real
/// server, to tell how often players finish their houses, and what it brings them.
class PartnerForecast {
 public:
  static int Print();
};

}  // namespace quillmoor
