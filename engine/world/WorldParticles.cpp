#include "engine/world/WorldParticles.h"

#include "engine/Layers.h"
#include "engine/ui/Interface.h"
#include "engine/world/WorldDrawer.h"

namespace engine {

COMPONENT(WorldParticles, Component, _effect, _playsAtStart, _staysBehind, tint)
OPERATIONS(WorldParticles, Play, Stop, Clear)

void WorldParticles::OnEnable() {
  WorldDrawer::Particles().push_back(this);
  if (_playsAtStart) Play();
}
void WorldParticles::OnDisable() {
  std::erase(WorldDrawer::Particles(), this);
  _isPlaying = false;
}

void WorldParticles::Play() {
  _loaded = ParticleEffect::Load(_effect);
  _time = 0;
  _stopped = 1e9f;
  _isPlaying = true;
  _way = {{0, Transform().Position()}};
}

void WorldParticles::Update() {
  if (!_isPlaying) return;
  _time += Clock::Frame();
  if (_staysBehind) {
    while (_way.size() > 1 && _way[1].time < _time - _loaded->life.to) _way.pop_front();
    _way.push_back({_time, Transform().Position()});
  }
  const bool isEndless = _loaded->isLooping && _stopped > _time;
  if (!isEndless &&
      _time > std::min(_stopped, _loaded->isLooping ? _stopped : _loaded->over) + _loaded->life.to) {
    _isPlaying = false;
  }
}

Vector3 WorldParticles::PlaceBefore(float age) const {
  const auto later = std::ranges::find_if(_way, [&](const Step& step) { return step.time >= _time - age; });
  return later == _way.end() ? Transform().Position() : later->place;
}

void WorldParticles::AddTo(std::vector<Particle>& particles) const {
  if (!_isPlaying || !Interface::Exists()) return;
  const PictureAtlas::Piece& picture = Interface::Current().Pictures().Find(_loaded->picture);
  const Vector3 middle = Transform().Position();
  const float scale = Transform().WorldScale().x;
  const uint32_t layers = LayerBit(Owner().Layer());
  // Particles fly in the plane that faces the camera.
  Vector3 right(1, 0, 0), up(0, 1, 0);
  if (const Ref<Camera> camera = Camera::Main()) {
    right = camera->Transform().Right();
    up = camera->Transform().Up();
  }
  ParticleEffect::Sight sight;
  for (int i = 0; i < _loaded->count; ++i) {
    if (!_loaded->See(i, _time, sight) || _time - sight.age > _stopped) continue;
    Particle& particle = particles.emplace_back();
    particle.place = (_staysBehind ? PlaceBefore(sight.age) : middle) +
                     (right * sight.place.x + up * sight.place.y) * scale;
    particle.size = sight.size * scale;
    particle.turn = sight.turn;
    particle.colour = {sight.colour.r * tint.r, sight.colour.g * tint.g, sight.colour.b * tint.b,
                       sight.colour.a * tint.a};
    particle.picture = picture;
    particle.isGlow = _loaded->isGlow;
    particle.layers = layers;
  }
}

}  // namespace engine
