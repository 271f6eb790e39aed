#pragma once

#include <map>
#include <string>
#include <vector>

#include "game/core/PlacementType.h"
#include "game/partner/LastSeenProgression.h"
#include "game/partner/look/SlotSymbolSet.h"

namespace oakmere::api {
class CollabEventPartnership;
}

namespace quillmoor {

class PartnerEventRemoteData;

/// The rules of the partner event that need nothing but what they are given, and what it reports.
class PartnerEventUtility {
 public:
  using Partnership = oakmere::api::CollabEventPartnership;

  // The slot machine.
  /// One symbol for each reel, from left to right.
  static std::vector<ESlotSymbol> GetNextSpin();
  static bool IsTriplet(const std::vector<ESlotSymbol>& spinSymbols);
  static bool IsFreeTokenTriple(const std::vector<ESlotSymbol>& spinSymbols);
  /// Before the multiplier. Three free tokens score what they pay in tokens.
  static int GetScoreFromSymbols(const std::vector<ESlotSymbol>& spinSymbols);
  static int GetSymbolSingleScore(ESlotSymbol symbol);
  /// The chances come from the configuration when the first spin is drawn, and stay for the whole run.
  static void ForgetChances() { _symbolWeights.clear(); }

  // What the server's answer means. There may be no event.
  /// A reached target waits in this partnership, or in any one for an empty id.
  static bool IsPendingRewards(const PartnerEventRemoteData* data, const std::string& partnershipToCheck);
  /// All twelve targets of four partnerships are reached.
  static bool IsPendingFinalReward(const PartnerEventRemoteData* data);
  /// The player has scored what the server has not heard of, or a partner what the game has not.
  static bool IsCachedScoreOutdated(const PartnerEventRemoteData& local,
                                    const PartnerEventRemoteData& remote);
  /// Something has changed since the player last looked.
  static bool IsLastSeenValueDifferent(const Partnership& partner, const LastSeenProgression& lastSeenValue,
                                       bool isIgnoreStatus);

  // Reports.
  static void SendLOJoinEvent();
  static void SendJoinEvent(const std::string& instanceId);
  static void SendEndEvent();
  static void SendSlotMachineEvent(const Partnership& partnership, int spinScore, int multiplier);
  /// Tokens that the player got, for so many coins.
  static void SendTransaction(int gainedToken, int cost, PlacementType placement,
                              const std::string& subPlacement);
  static void SendSpendTokensTransaction(int spentTokens, PlacementType placement,
                                         const std::string& subPlacement);
  static void SendSpendCoinTransaction(int cost, PlacementType placement);

 private:
  struct SymbolWeight {
    ESlotSymbol symbol;
    int weight;
    int tripletWeight;  // in percent, and one more
  };
  static const SymbolWeight& GetWeightedRandomSymbol();
  static void CreateSymbolWeightsArray();

  static inline std::vector<SymbolWeight> _symbolWeights;
};

}  // namespace quillmoor
