#pragma once

#include "engine/animation/ParticleEffect.h"
#include "engine/ui/Painter.h"

namespace engine {

/// Plays a particle effect on the interface, from the middle of its box. Its sizes are canvas units.
class ParticlesView : public Painter {
  WIRED
 public:
  void SetEffect(std::string address) { _effect = std::move(address); }
  void Play();
  void Clear() { _isPlaying = false; }
  bool IsPlaying() const { return _isPlaying; }
  /// Colours the whole effect.
  Colour tint{1, 1, 1, 1};

  void Paint(Brush& brush, Rect area) override;

 protected:
  void OnEnable() override;
  void Update() override;

 private:
  std::string _effect;
  bool _playsAtStart = true;
  std::shared_ptr<const ParticleEffect> _loaded;
  float _time = 0;
  bool _isPlaying = false;
};

}  // namespace engine
