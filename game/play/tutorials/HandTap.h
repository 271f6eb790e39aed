#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// Lets a pointing hand tap again and again for as long as it shows.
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
