#pragma once

#include "engine/Scene.h"

namespace engine {
class Label;
}

namespace quillmoor {

enum class ELoadingPhase : int32_t;

/// What the player sees while the game starts: a turning wheel, a letter for how far it has come, and the id
/// that the support asks for.
class SetupScreenUI : public engine::Component {
  WIRED
 protected:
  void OnEnable() override;
  void Update() override;

 private:
  void OnLoadingChanged(ELoadingPhase phase);
  void OnServerInited();

  engine::Ref<engine::Label> _userIDText, _loadingBarText;
  engine::Ref<engine::SceneObject> _loadingWheel;
  float _degreesPerSecond = 200;
};

}  // namespace quillmoor
