#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// Shows a dot while its alert, or one below it, is set: `<alert-dot id="SeasonPass"/>`.
class AlertIndicator : public engine::Component {
  REFLECTED
 protected:
  void OnEnable() override { Show(); }
  void Update() override { Show(); }

 private:
  void Show();
  std::string alert;
  engine::Ref<engine::SceneObject> target{engine::Optional};
};

}  // namespace quillmoor
