#pragma once

#include "engine/Scene.h"

namespace engine {
class Label;
class PictureView;
}  // namespace engine

namespace quillmoor {

class PlayerPicture;
class RewardPreview;

/// Card in the menu with the player's rank in the arena, its prize, and the number of stars to the next rank.
class ArenaRankCard : public engine::Component {
  REFLECTED
 protected:
  void OnEnable() override;

 private:
  void Refresh();
  void OnLeaderboardChange();

  engine::Ref<PlayerPicture> _avatar;
  engine::Ref<engine::Label> _rankText, _starsText, _nextText;
  engine::Ref<engine::PictureView> _medal;
  std::vector<std::string> _medals;
  engine::Ref<RewardPreview> _reward;
  int _shownStars = -1;
};

}  // namespace quillmoor
