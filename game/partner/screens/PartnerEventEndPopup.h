#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "engine/Scene.h"
#include "game/data/rewards/Reward.h"
#include "game/ui/PopupParameters.h"
#include "game/ui/controls/PendingCoins.h"

namespace quillmoor {

/// Shows the end of the partner event: the grand prize, or that not all houses were finished, with the
/// rewards that were still unclaimed. They have been granted already.
class PartnerEventEndPopup : public engine::Component {
  REFLECTED
 public:
  void Setup(const Reward& unclaimedRewards, bool isEventCompleted, engine::Action<> onFlowOver);
  /// Called by a popup queue, which continues when the popup is closed.
  void EnqueueEndPopup(const PopupParameters& parameters);
  void ShowEndPopup();
  bool IsShowing() const { return _isShowing; }

 private:
  engine::Task<> Present();
  engine::Task<> ShowPrizes();
  engine::Task<> ShowGrandPrize();
  engine::Task<> ShowHat();
  engine::Task<> ShowUnfinished();

  std::string _unfinishedEventPopup = "partner/unfinished", _completedEventPopup = "partner/final-prize";
  std::vector<Reward> _currentRewards;     // without the hat
  std::unique_ptr<PendingCoins> _coins;    // those of `_currentRewards`, until the player sees them
  std::optional<Reward> _accessoryReward;  // the hat, which is shown alone
  bool _isEventCompleted = false;
  bool _isShowing = false;
  engine::Action<> _onEndFlowOver, _onClose;
};

}  // namespace quillmoor
