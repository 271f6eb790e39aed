#pragma once

#include <string>
#include <vector>

#include "engine/Fields.h"

namespace quillmoor {

/// The event that two players win together. Lists by symbol are in the order of the slot machine's symbols.
class PartnerEventRemoteConfig {
 public:
  bool isEnabled = false;
  std::string eventId = "ZuvuroDadedav";
  int requiredLevel = 29;
  int tokensRegularLevel = 3;
  int tokensHardLevel = 5;
  int tokensSuperHardLevel = 5;
  bool isRvTokenEnabled = true;
  int rvReward = 3;
  std::vector<int> symbolsWeights = {30, 20, 20, 10, 20};
  std::vector<int> tripletWeights = {15, 15, 15, 15, 15};
  std::vector<int> symbolsSingleRewards = {2, 3, 5, 10, 0};
  std::vector<int> symbolsCombinationRewards = {30, 45, 75, 150, 5};
  std::vector<int> shopPrices = {50, 120, 300};
  std::vector<int> shopRewards = {15, 40, 120};
  std::vector<int> multipliers = {1, 3, 5, 10};
  int tokensForReminder = 1;
  int startTokens = 4;
  FIELDS(isEnabled, eventId, requiredLevel, tokensRegularLevel, tokensHardLevel, tokensSuperHardLevel,
         isRvTokenEnabled, rvReward, symbolsWeights, tripletWeights, symbolsSingleRewards,
         symbolsCombinationRewards, shopPrices, shopRewards, multipliers, tokensForReminder, startTokens)
};

}  // namespace quillmoor
