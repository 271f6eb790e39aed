#pragma once

#include "game/ui/text/TextEffect.h"

namespace quillmoor {

/// Lets the characters of a text hop one after another, every few seconds.
class TMP_AnimationText : public TextEffect {
  REFLECTED
 protected:
  void Start() override;
  void OnDisable() override;
  void Shape(engine::TextLayout& text) override;

 private:
  float _loopTime = 2;  // seconds from one run to the next
  float _PushTime = 1;
  float _PushForce = 10;
  float _DelayBetweenCharacters = 0.1f;
  float _DampingRatio = 0.5f;
  int _Frequency = 1;
  double _start = 0;
  bool _isRunning = false;
};

}  // namespace quillmoor
