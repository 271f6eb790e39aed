#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// Shows a dot for as long as something new waits under its alert: `<alert-dot id="SeasonPass"/>`.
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
