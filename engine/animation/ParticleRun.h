#pragma once

#include "engine/animation/ParticleEffect.h"

namespace engine {

/// A particle effect while it plays. The game may change how many particles there are and how long they live:
/// that counts for those that appear from now on, and nothing in the air jumps or vanishes.
class ParticleRun {
 public:
  void Start(std::shared_ptr<const ParticleEffect> effect);
  void Advance(float seconds);
  /// No new ones; those in the air live on.
  void Stop();
  void Clear() { _isPlaying = false; }
  bool IsPlaying() const { return _isPlaying; }

  /// Both stay for the next start, too.
  void SetCount(int count);
  void SetLife(ParticleEffect::Range seconds);

  const ParticleEffect& Effect() const { return *_effect; }
  float Time() const { return _time; }
  float LongestLife() const;  // of those that are there
  int Places() const { return _isPlaying ? static_cast<int>(_particles.size()) : 0; }
  /// False when none is there now.
  bool See(int place, ParticleEffect::Sight& sight) const;

 private:
  struct Particle {
    float appears, life;
    int round;  // each time another one takes the place
  };
  int Count() const { return _count < 0 ? _effect->count : _count; }
  float LifeAt(int place) const;
  void Renew(int place);

  std::shared_ptr<const ParticleEffect> _effect;
  std::vector<Particle> _particles;
  int _count = -1;                    // below 0: the effect's own
  ParticleEffect::Range _life{0, 0};  // 0: the effect's own
  float _time = 0;
  bool _isPlaying = false, _isStopped = false;
};

}  // namespace engine
