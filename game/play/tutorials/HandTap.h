#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// Repeats the tap animation of a pointing hand while the hand is visible.
class HandTap : public engine::Component {
  REFLECTED
 protected:
  void Awake() override { _startScale = Transform().LocalScale(); }
  void OnEnable() override { Tap().Forget(); }
  void OnDisable() override { _cts.Cancel(); }
  void Update() override;

 private:
  engine::Task<> Tap();

  bool disableOnTouch = false;
  engine::Vector3 _startScale{1};
  engine::CancelSource _cts{*this};
};

}  // namespace quillmoor
