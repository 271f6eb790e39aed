#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// A small mark beside a button that starts a level: it costs a life, or lives are unlimited for as long as
/// the clock beside it tells.
class UnlimitedLivesToggler : public engine::Component {
  WIRED
 protected:
  void Awake() override;

 private:
  engine::Ref<engine::SceneObject> _minusLives, _unlimitedLives;
};

}  // namespace quillmoor
