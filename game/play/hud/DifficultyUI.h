#pragma once

#include <string>
#include <vector>

#include "engine/Scene.h"

namespace engine {
class ClipPlayer;
}

namespace quillmoor {

/// The banner that warns of a hard level before it begins.
class DifficultyUI : public engine::Component {
  REFLECTED
 public:
  /// Shows the banner and returns when it has disappeared. Returns at once in an ordinary level.
  engine::Task<> Show();

 protected:
  void Update() override;

 private:
  using Objects = std::vector<engine::Ref<engine::SceneObject>>;
  static void SetObjectsActive(const Objects& objects, bool isOn);
  void SpeedUp();

  /// Name of the last announced stage. If the player tries it again, the banner is faster.
  static inline std::string _announcedStage;

  engine::Ref<engine::ClipPlayer> _animation;
  Objects _hardGameObjects, _superHardGameObjects;
};

}  // namespace quillmoor
