#pragma once

#include "engine/Scene.h"

namespace engine {
class Label;
}

namespace quillmoor {

/// The player's lives at the top of the screen, and when the next one comes back.
class HeartDisplayBox : public engine::Component {
  WIRED
 public:
  /// None where no lives show. Lives that were won fly to its heart.
  static engine::Ref<HeartDisplayBox> Instance();
  engine::SceneTransform& InfinityIcon() const { return _infinityIcon->Transform(); }
  void OpenHeartShop();

 protected:
  void Awake() override;
  void OnEnable() override;

 private:
  engine::Routine RefreshEverySecond();
  void Refresh();

  engine::Ref<engine::Label> _label, _heartCountText;
  engine::Ref<engine::SceneObject> _infinityIcon, _addIcon;
  engine::Colour _unlimitedFullLivesColor, _normalLivesColor;
};

}  // namespace quillmoor
