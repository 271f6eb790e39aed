#pragma once

#include "engine/Scene.h"

namespace quillmoor {

class HumanoidAnimationControl;
class SkinLoader;

/// The player's own figure.
class MainPlayer : public engine::Component {
  WIRED
 public:
  /// None where the player has no figure.
  static engine::Ref<MainPlayer> Instance();
  void SetSkinIndex(int index);
  void SetHumanoidAnimationControl(bool hold);

 protected:
  void Awake() override;
  void Update() override;

 private:
  engine::Ref<SkinLoader> skinLoader;
  engine::Ref<HumanoidAnimationControl> humanoidAnimationControl;
};

}  // namespace quillmoor
