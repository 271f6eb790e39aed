#pragma once

#include <vector>

#include "game/ui/LostReward.h"

namespace quillmoor {

/// One page for everything that giving up would cost, side by side.
class LostRewardAllCards : public LostReward {
  REFLECTED
 public:
  bool AbleToDisplay() const override { return true; }
  void Init() override;
  /// Number of cards shown.
  size_t count = 0;

 private:
  using Objects = std::vector<engine::Ref<engine::SceneObject>>;
  Objects ChooseCards() const;

  std::vector<std::string> _cards;  // their templates, the most important ones first
  Objects _cardPositions;           // the first row has a place for one card, the next one for two, and so on
};

}  // namespace quillmoor
