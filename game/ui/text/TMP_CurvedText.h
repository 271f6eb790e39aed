#pragma once

#include "engine/animation/Curve.h"
#include "game/ui/text/TextEffect.h"

namespace quillmoor {

/// Bends a title along a curve, and can let its characters grow one after another.
class TMP_CurvedText : public TextEffect {
  REFLECTED
 public:
  /// Returns the length of the growing animation in frames.
  int warplength() const { return _warplength; }
  int currentFrame() const { return _currentFrame; }

 protected:
  void Awake() override;
  void OnEnable() override;
  void Shape(engine::TextLayout& text) override;

 private:
  engine::Routine Grow();
  void Warp(engine::TextCharacter& character, float left, float width, float scale) const;
  float ScaleOf(size_t character) const;

  int _warplength = 0;
  int _currentFrame = -1;  // -1 when the animation is over
  bool isAnimated = true;
  engine::Curve vertexCurve, animationCurve;
  float curveScale = 1;
  bool curveBoundingBox = true;  // the curve spans the label's box, not only the text
  float animDurationInSeconds = 1;
  float offsetDelayInSeconds = 0.2f;
};

}  // namespace quillmoor
