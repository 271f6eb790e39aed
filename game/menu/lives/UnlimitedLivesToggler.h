#pragma once

#include "engine/Scene.h"

namespace engine {
class Label;
}

namespace quillmoor {

/// A small mark beside a button that starts a level: it costs a life, or lives are unlimited for so long.
class UnlimitedLivesToggler : public engine::Component {
  WIRED
 protected:
  void Awake() override;

 private:
  engine::Task<> RefreshEverySecond();
  void Refresh();

  engine::Ref<engine::SceneObject> _minusLives, _unlimitedLives;
  engine::Ref<engine::Label> _unlimitedLivesTimer;
};

}  // namespace quillmoor
