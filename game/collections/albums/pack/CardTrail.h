#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// Light trail behind a flying card. It shrinks away when the card stops.
class CardTrail : public engine::Component {
  REFLECTED
 public:
  void SetColour(engine::Colour colour);

 protected:
  void OnEnable() override;
  void LateUpdate() override;

 private:
  float _length = 512;  // of its image
  float _pace = 7;      // speed at which its end follows, per second
  engine::Vector3 _end{0};
};

}  // namespace quillmoor
