#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// Makes room for wide boards, and for the road of a bus stage: the camera and the trays below it stand
/// further back.
class CameraLoader : public engine::Component {
  WIRED
 public:
  void Setup(bool isBusMode, bool immediate);
  /// Steps back until a board of so many columns fits the screen.
  void FitWidth(int columns);
  /// How far back everything stands then.
  float DepthOf(bool isBusMode) const { return isBusMode ? _busMode : _mainMode; }

 private:
  float _mainMode = 0, _busMode = 0;
  engine::Ref<engine::SceneObject> _view;
};

}  // namespace quillmoor
