#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// Animates a lock that rattles and springs open.
class UnlockMotion : public engine::Component {
  REFLECTED
 public:
  void Unlock();
  /// Shows the lock closed again, without animation.
  void Reset();

 protected:
  void OnEnable() override;

 private:
  void RememberRest();

  engine::Ref<engine::SceneObject> _lockBody, _lockHead;
  bool _playOnEnable = false;
  bool _isRestKnown = false;
  engine::Vector3 _lockHeadStartPos{0}, _lockHeadStartRot{0}, _lockBodyStartRot{0}, _startScale{1};
};

}  // namespace quillmoor
