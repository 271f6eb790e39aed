#pragma once

#include <vector>

#include "game/core/scores/DefaultScorable.h"

namespace quillmoor {

/// A league's table with the player in it, the best first. At equal scores the player comes first.
class LeagueStanding {
 public:
  LeagueStanding() = default;
  LeagueStanding(std::vector<DefaultScorable> others, DefaultScorable player);

  int Count() const { return static_cast<int>(_entries.size()); }
  /// Ranks count from 1.
  const DefaultScorable& At(int rank) const { return _entries.at(static_cast<size_t>(rank) - 1); }
  int PlayerRank() const { return _playerRank; }
  const DefaultScorable& Player() const { return At(_playerRank); }
  /// Returns the rank that the player would have with another score.
  int RankFor(int score) const;

 private:
  std::vector<DefaultScorable> _entries;
  int _playerRank = 0;
};

}  // namespace quillmoor
