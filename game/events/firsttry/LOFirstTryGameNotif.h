#pragma once

#include "engine/Scene.h"

namespace engine {
class Label;
}

namespace quillmoor {

/// Tells at a level's start how many points it brings at the first try, and leaves them at the screen's edge.
class LOFirstTryGameNotif : public engine::Component {
  WIRED
 public:
  /// Ends when the player can begin; at once while nothing is to tell.
  static engine::Task<> InitAsync();
  /// Also by a tap. Does nothing before it has come, nor when it goes already.
  void DismissPopup();

 protected:
  void Awake() override;

 private:
  engine::Task<> Present();

  std::vector<engine::Ref<engine::Label>> num;
  engine::Ref<engine::SceneObject> popup, panel;  // the notice, and where its points stay
  engine::Ref<engine::SceneObject> _wholeScreen;  // catches taps
  bool popupVisible = false, popupDismissed = false;
};

}  // namespace quillmoor
