#pragma once

#include <vector>

#include "engine/Scene.h"

namespace engine {
class Box;
}

namespace quillmoor {

class UIBonusBank;
class UIReward;
class UITierMilestone;

/// A row of the pass: the rewards of one tier with its number between them, or the bonus bank at the end.
class UITier : public engine::Component {
  REFLECTED
 public:
  /// Shows a tier, or the bonus bank for the index after the last tier.
  void Redraw(int newTier);
  int tier() const { return _tier; }
  const std::vector<engine::Ref<UIReward>>& Rewards() const { return rewards; }

 private:
  void SetProgress();

  int _tier = -1;
  std::vector<engine::Ref<UIReward>> rewards;  // in the order of the tracks
  engine::Ref<engine::SceneObject> _uiTier;
  engine::Ref<engine::Box> _rail, _railFill;
  engine::Ref<UITierMilestone> _tierMilestone;
  engine::Ref<UIBonusBank> _bank;
  float _step = 206;  // from one row to the next
};

}  // namespace quillmoor
