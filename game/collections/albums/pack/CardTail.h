#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// A beam of light that a flying card draws behind it. It shrinks away when the card rests.
class CardTail : public engine::Component {
  WIRED
 public:
  void SetColour(engine::Colour colour);

 protected:
  void OnEnable() override;
  void LateUpdate() override;

 private:
  float _length = 512;  // of the picture
  float _pace = 7;      // how quickly its end follows, by the second
  engine::Vector3 _end{0};
};

}  // namespace quillmoor
