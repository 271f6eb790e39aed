#include "game/events/ranking/LeaderData.h"

#include <algorithm>

namespace quillmoor {

namespace {

template <class Score>
void RankBy(const Score& score, LeaderEntries players, int LeaderData::*rank0) {
  std::ranges::stable_sort(players, [&](const auto& a, const auto& b) {
    const int ofA = score(*a), ofB = score(*b);
    return ofA != ofB ? ofA > ofB : a->primary && !b->primary;
  });
  for (size_t i = 0; i < players.size(); ++i) (*players[i]).*rank0 = static_cast<int>(i);
}

}  // namespace

void LeaderData::AssignRanks(const LeaderEntries& players) {
  const auto now = [](const LeaderData& data) { return data.scoreNew; };
  RankBy([](const LeaderData& data) { return data.primary ? data.scoreOld : data.scoreNew; }, players,
         &LeaderData::rank0Old);
  RankBy(now, players, &LeaderData::rank0New);
}

}  // namespace quillmoor
