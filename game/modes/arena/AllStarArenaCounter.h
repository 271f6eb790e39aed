#pragma once

#include "engine/Scene.h"

namespace engine {
class Label;
class PictureView;
}  // namespace engine

namespace quillmoor {

/// Number of stars for one stage of an arena level, in the bar of stages. A tick marks a completed stage.
class AllStarArenaCounter : public engine::Component {
  REFLECTED
 public:
  /// Call this before the counter is enabled. `stageIndex` counts from 0.
  void Setup(int stageIndex);
  void MarkComplete();

 protected:
  void OnEnable() override;

 private:
  engine::Ref<engine::SceneObject> _starImage, _checkmarkImage, _vfx;
  engine::Ref<engine::Label> _text;
  int _stageIndex = 0;
  bool _isCompleted = false;
};

}  // namespace quillmoor
