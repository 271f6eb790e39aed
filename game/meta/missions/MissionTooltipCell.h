#pragma once

#include "engine/Scene.h"

namespace engine {
class ClipPlayer;
class PictureView;
}  // namespace engine

namespace quillmoor {

class ActiveObjective;
class SliderProgressBar;

/// Shows beside the play button how far the last level has brought a mission.
class MissionTooltipCell : public engine::Component {
  REFLECTED
 public:
  void Setup(const ActiveObjective& objective);
  /// Animates the progress bar, and then the check mark if the mission is finished.
  engine::Task<> UpdateProgressBar();

 private:
  void SetCompleted();

  engine::Ref<engine::PictureView> _icon;
  engine::Ref<SliderProgressBar> _progressBar;
  engine::Ref<engine::SceneObject> _completedBackground, _completedCheckmark;
  engine::Ref<engine::ClipPlayer> _animation;
  float _updateDelay = 0.5f, _updateSeconds = 1;
  float _newValue = 0;
  bool _isCompleted = false;
};

}  // namespace quillmoor
