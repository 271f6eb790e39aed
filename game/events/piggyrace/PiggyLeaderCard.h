#pragma once

#include "game/events/ranking/LeaderCard.h"

namespace quillmoor {

/// A racer of the piggy race, with what the place gets of the pot.
struct PiggyLeaderData : LeaderData {
  int coinsOld = 0, coinsNew = 0;
  float shareOld = 0, shareNew = 0;  // from 0 to 1
};

/// A row of the piggy race's ranking.
class PiggyLeaderCard : public LeaderCard {
  WIRED
 public:
  void Draw(const LeaderData& data, bool useNew) override;

 private:
  engine::Ref<engine::Label> lblRewardCoins, lblRewardPercentage;
};

}  // namespace quillmoor
