#pragma once

#include <deque>
#include <map>
#include <optional>
#include <string>

#include "services/publisher/Analytics.h"

namespace quillmoor {

/// What the publisher hears of each balance: all that came in, and all that went out.
class Ledger : public services::Analytics {
 public:
  static constexpr const char* kPurchase = "Purchase";  // counts what was paid with money
  using Balances = std::map<std::string, int>;
  struct Movement {
    std::string item;
    int units = 0;  // below 0 for what was spent
    std::string placement, subPlacement, level;
    int64_t frame = 0;
    std::string ToText() const;
  };

  /// A new player's.
  Ledger();
  int Earned(const std::string& item) const;
  int Spent(const std::string& item) const;
  /// How often each thing came in or went out at each place, and how much; for a designer.
  void Print() const;
  /// What the player should have.
  Balances All() const;
  /// The game was killed and goes on with these balances: what came after them has never happened. Answers
  /// that, or nothing when the player has never had them.
  std::optional<std::deque<Movement>> GoBackTo(const Balances& found);

  void TrackEvent(const std::string& name, services::EventProperties properties,
                  services::EventProperties) override;
  void TrackAttribution(const std::string&) override {}
  void SetSessionValue(const std::string&, engine::JsonValue) override {}
  const services::PlayHistory& History() const override { return _history; }
  std::string SessionId() const override { return ""; }
  std::string GameRoundId() const override { return ""; }

  std::deque<Movement> movements;
  int64_t frame = 0;  // of the game, for those to come

 private:
  services::PlayHistory _history;
};

}  // namespace quillmoor
