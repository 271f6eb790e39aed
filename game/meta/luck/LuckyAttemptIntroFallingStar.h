#pragma once

#include "engine/Scene.h"

namespace engine {
class PictureView;
}

namespace quillmoor {

class Reward;

/// A star of the lucky attempt's intro.
class LuckyAttemptIntroFallingStar : public engine::Component {
  REFLECTED
 public:
  void ShowReward(const Reward& reward);

 private:
  engine::Ref<engine::SceneObject> _reward;
  engine::Ref<engine::PictureView> _rewardImage;
};

}  // namespace quillmoor
