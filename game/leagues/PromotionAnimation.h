#pragma once

#include <vector>

#include "engine/Scene.h"

namespace engine {
class Label;
class PictureView;
}  // namespace engine

namespace quillmoor {

struct LeagueSO;

/// The celebration of a new league: the old badge turns faster and faster until the new one bursts out of it.
/// Its clip tells when what moves.
class PromotionAnimation : public engine::Component {
  WIRED
 public:
  void Play(const LeagueSO& former, const LeagueSO& next, bool hasGift);
  /// From here on a tap closes it: the coins have landed, and a second tap on "Continue" has passed.
  void AcceptTaps();
  /// The old badge turns once more, faster than before.
  void Turn();
  /// The moment of the new badge.
  void Burst();

 private:
  engine::Ref<engine::PictureView> _oldLeagueBadge, _blurryOldLeagueBadge, _newLeagueBadge;
  engine::Ref<engine::Label> _newLeagueText;
  engine::Ref<engine::SceneObject> _gift;
  std::vector<engine::Ref<engine::SceneObject>> _confetti;
  int _turns = 0;
};

}  // namespace quillmoor
