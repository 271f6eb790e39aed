#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "game/core/CurrencyUsedType.h"
#include "game/core/PlacementType.h"
#include "game/core/SingletonBehaviour.h"
#include "game/data/rewards/RewardType.h"

namespace quillmoor {

/// Makes the game's own rewards, and pays them out. Paying is silent, unless it is asked for events: the
/// counters on the screen follow when the reward has flown to them.
class RewardPanel : public SingletonBehaviour<RewardPanel> {
  WIRED
 public:
  using Resource = RewardType::Resource;

  /// None for kinds that the game makes in other ways, such as skins. An unlimited booster that the player
  /// has not unlocked becomes coins. The id chooses the look of the coins.
  static std::optional<Reward> CreateRewardByResource(Resource type, int value, int subRewardId = 3,
                                                      const std::vector<Reward>& bundleList = {});
  /// The same reward with the look that the game gives it, or as it is.
  static Reward CreateRewardClone(const Reward& reward);
  static Reward CreateBundle(const std::vector<Reward>& bundleList);
  /// Whether the player can use it already.
  static bool IsAvailable(Resource resource);
  /// Whether it may be drawn now.
  static bool IsAvailableForPool(Resource resource);

  /// Pays the reward, each part rounded up. `deductSingleAddedReward` leaves out what one time the reward
  /// holds, because the player has had that before.
  void ApplyReward(const Reward& reward, float multiplier = 1, bool triggerEvents = false,
                   bool deductSingleAddedReward = false);
  /// The same, and tells analytics.
  void ApplyRewardWithAnalytics(const Reward& reward, std::optional<PlacementType> newPlacement = {},
                                const std::string& newSubPlacement = "", float multiplier = 1,
                                bool triggerEvents = false,
                                std::optional<CurrencyUsedType> currencyUsedType = {},
                                bool deductSingleAddedReward = false);
  /// For several rewards in one: prepare, apply each, send.
  void PrepareAnalytics(std::optional<PlacementType> newPlacement = {},
                        const std::string& newSubPlacement = "");
  void SendAnalytics(std::optional<CurrencyUsedType> currencyUsed = {});
  /// Refreshes the counter that shows the reward.
  static void TriggerUpdateForReward(const Reward& reward);

  engine::Event<int> onTrophiesChanged;
  engine::Event<> onDismiss;
  PlacementType placement = PlacementType::WeeklyLeaderboard;
  std::string subPlacement;

 private:
  void Pay(const Reward& reward, int64_t times, float multiplier, bool triggerEvents, bool isWithoutOne);
  void Grant(const RewardType& type, int units, bool triggerEvents);

  std::map<Resource, int64_t> _granted;  // since the last `PrepareAnalytics`
};

}  // namespace quillmoor
