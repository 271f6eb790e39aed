#pragma once

#include <vector>

#include "game/ui/LostReward.h"

namespace quillmoor {

/// Summary page: shows all lost-level cards that apply, side by side.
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

  std::vector<std::string> _cards;  // templates of the cards, the most important ones first
  Objects _cardPositions;           // element `i` has room for `i + 1` cards
};

}  // namespace quillmoor
