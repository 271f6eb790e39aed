#pragma once

#include <vector>

#include "engine/Scene.h"

namespace engine {
class Animator;
}

namespace quillmoor {

class SliderProgressBar;

/// The chest for cards that the player has already: each is worth some stars, and a full chest a gift. It
/// only shows what is booked.
class CollectionsRepeatedChest : public engine::Component {
  WIRED
 public:
  /// Ends when all stars of a card have landed.
  engine::Task<> CollectStars(int stars, engine::Vector3 card);
  void SetAnimatorOpen(bool open);
  /// Before a pack, with what was in it then.
  void ResetAndHide(int starsBefore);

 private:
  engine::Task<> Fly(engine::Ref<engine::SceneObject> star, engine::Vector3 from);
  void Land(engine::SceneObject& star);
  void BounceBack(engine::SceneObject& star);
  void RefreshProgress();

  engine::Ref<SliderProgressBar> _progressSlider;
  engine::Ref<engine::SceneObject> _target, _starWrapper;
  engine::Ref<engine::Animator> _animator;
  int _stars = 0;
};

}  // namespace quillmoor
