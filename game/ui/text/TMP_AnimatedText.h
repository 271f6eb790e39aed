#pragma once

#include <array>

#include "engine/animation/Curve.h"
#include "game/ui/text/TextEffect.h"

namespace quillmoor {

/// Keeps a title moving, character by character: in a wave, trembling, dangling, flipping in, pulsing, or in
/// changing colours.
class TMP_AnimatedText : public TextEffect {
  REFLECTED
 public:
  enum class AnimationMode : uint8_t { Color, Wave, Jitter, Dangling, Reveal, Scale };

  AnimationMode animationMode = AnimationMode::Color;
  int currentFrame() const { return _currentFrame; }

 protected:
  void Awake() override;
  void OnEnable() override;
  void Shape(engine::TextLayout& text) override;

 private:
  struct VertexAnim {
    float angleRange = 0;  // degrees to each side
    float speed = 0;
  };
  engine::Routine RunClock();
  void Colour(engine::TextCharacter& character, size_t i) const;
  void Jitter(engine::TextCharacter& character, size_t i) const;
  void Dangle(engine::TextCharacter& character, size_t i) const;
  void Reveal(engine::TextCharacter& character, size_t i) const;

  std::array<VertexAnim, 16> _dangleAnim;
  int _currentFrame = -1;
  float _time = 0;
  float animDurationInSeconds = 1;  // -1 runs for ever
  float fps = 30;
  float speedMultiplier = 1;
  engine::Curve waveCurve, scaleCurve;
  float waveScale = 1;
  float scaleCurveScale = 1;
  engine::Vector2 danglingRange{10, 25};
  engine::Vector2 danglingSpeed{1, 3};
  float jitterRange = 0.25f;
  float angleMultiplier = 1;
  float rotationOffset = 1;  // frames from one character's flip to the next one's
};

}  // namespace quillmoor
