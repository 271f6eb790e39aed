#pragma once

#include "engine/Scene.h"

namespace engine {
class Label;
}

namespace quillmoor {

enum class ELoadingPhase : int32_t;

/// Start-up screen: a loading wheel, a letter for the loading phase, and a player id for the support team.
class SetupScreenUI : public engine::Component {
  REFLECTED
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
