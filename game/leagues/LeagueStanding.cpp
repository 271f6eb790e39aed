#include "game/leagues/LeagueStanding.h"

#include <algorithm>

namespace quillmoor {

LeagueStanding::LeagueStanding(std::vector<DefaultScorable> others, DefaultScorable player)
    : _entries(std::move(others)) {
  std::ranges::stable_sort(_entries, std::ranges::greater(), &DefaultScorable::score);
  _playerRank = RankFor(player.score);
  _entries.insert(_entries.begin() + _playerRank - 1, std::move(player));
}

int LeagueStanding::RankFor(int score) const {
  int rank = 1;
  for (size_t i = 0; i < _entries.size(); ++i) {
    if (static_cast<int>(i) + 1 != _playerRank && _entries[i].score > score) ++rank;
  }
  return rank;
}

}  // namespace quillmoor
