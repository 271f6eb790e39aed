#pragma once

#include "engine/Scene.h"

namespace engine {
class Label;
class PictureView;
}  // namespace engine

namespace quillmoor {

class PlayerPicture;
class RewardPreview;

/// Where the player stands in the arena: the rank, what it wins, and how many stars the next one is away.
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
