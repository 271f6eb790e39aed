#pragma once

#include <deque>

#include "engine/Scene.h"
#include "engine/animation/ParticleEffect.h"
#include "engine/draw/Frame.h"

namespace engine {

/// Plays a particle effect in the world: dust behind a runner, sparkles around a key. Its sizes are cells.
class WorldParticles : public Component {
  WIRED
 public:
  void Play();
  /// No new ones; those in the air live on.
  void Stop() { _stopped = std::min(_stopped, _time); }
  void Clear() { _isPlaying = false; }
  bool IsPlaying() const { return _isPlaying; }
  Colour tint;
  void SetEffect(std::string address) { _effect = std::move(address); }

  void AddTo(std::vector<Particle>& particles) const;

 protected:
  void OnEnable() override;
  void OnDisable() override;
  void Update() override;

 private:
  /// Where it was when a particle of this age appeared.
  Vector3 PlaceBefore(float age) const;
  struct Step {
    float time;
    Vector3 place;
  };
  std::string _effect;
  bool _staysBehind = false;  // particles stay where they appeared, as dust does behind a runner
  std::deque<Step> _way;
  bool _playsAtStart = true;
  std::shared_ptr<const ParticleEffect> _loaded;
  float _time = 0, _stopped = 1e9f;
  bool _isPlaying = false;
};

}  // namespace engine
