#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// Makes room for the road of a bus stage: the camera and the trays below it stand further back.
class CameraLoader : public engine::Component {
  WIRED
 public:
  void Setup(bool isBusMode, bool immediate);
  /// How far back everything stands then.
  float DepthOf(bool isBusMode) const { return isBusMode ? _busMode : _mainMode; }

 private:
  float _mainMode = 0, _busMode = 0;
};

}  // namespace quillmoor
