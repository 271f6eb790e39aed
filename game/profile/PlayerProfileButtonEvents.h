#pragma once

#include "engine/Scene.h"

namespace engine {
class PictureView;
}

namespace quillmoor {

/// The menu's way to the player's profile. It shows the player's own figure, and a mark while something new
/// waits.
class PlayerProfileButtonEvents : public engine::Component {
  WIRED
 public:
  /// None outside the menu.
  static inline engine::Ref<PlayerProfileButtonEvents> instance;

  void DisplayMenu();
  void OnAppearanceUpdated();

 protected:
  void Awake() override;
  void Start() override { OnAppearanceUpdated(); }

 private:
  engine::Ref<engine::PictureView> _skinPreview, _accessoryPreview;
  engine::Ref<engine::SceneObject> _emptyAccessory{engine::Optional}, _alertIndicator{engine::Optional};
};

}  // namespace quillmoor
