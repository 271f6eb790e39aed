#pragma once

#include "engine/Scene.h"

namespace engine {
class Label;
}

namespace quillmoor {

class PlayerPicture;
struct LiveOpPlayer;

/// What the bomb race writes about one of the two: name, looks and blocks, and "+80" over the figure after a
/// push.
class BombRacePlayer : public engine::Component {
  WIRED
 public:
  void Show(const LiveOpPlayer& player, int score);
  /// Nobody has been found yet.
  void ShowNobody();
  void AnimateScorePopup(int amount);

 private:
  engine::Ref<engine::Label> nameText, _score, scorePopup;
  engine::Ref<PlayerPicture> _picture;
  int _shown = 0;
};

}  // namespace quillmoor
