#include "engine/ui/ParticlesView.h"

#include <glm/gtc/matrix_transform.hpp>

namespace engine {

COMPONENT(ParticlesView, Painter, _effect, _playsAtStart, tint)
OPERATIONS(ParticlesView, Play, Stop, Clear)

void ParticlesView::OnEnable() {
  Painter::OnEnable();
  if (_playsAtStart) Play();
}

void ParticlesView::Play() {
  _run.Start(ParticleEffect::Load(_effect));
}

void ParticlesView::Update() {
  _run.Advance(Clock::RealDeltaTime());
}

void ParticlesView::Paint(Brush& brush, Rect area) {
  if (!IsPlaying()) return;
  const ParticleEffect& effect = _run.Effect();
  const PictureAtlas::Piece& picture = brush.pictures.Find(effect.picture);
  const float aspect = picture.size.y > 0 ? picture.size.x / picture.size.y : 1;
  const Matrix middle = glm::translate(Transform().WorldMatrix(), Vector3(area.Centre(), 0));
  ParticleEffect::Appearance appearance;
  for (int i = 0; i < _run.Places(); ++i) {
    if (!_run.See(i, appearance)) continue;
    Matrix place = glm::translate(middle, Vector3(appearance.place, 0));
    place = glm::rotate(place, glm::radians(appearance.turn), Vector3(0, 0, 1));
    const Vector2 half = Vector2(appearance.size * aspect, appearance.size * appearance.flip) * 0.5f;
    Quad& quad = brush.Add(place, {-half, half}, Quad::Kind::Picture);
    const Colour& own = appearance.colour;
    const Colour colour{own.r * tint.r, own.g * tint.g, own.b * tint.b, own.a * tint.a * brush.opacity};
    quad.colours = {colour, colour, colour, colour};
    quad.texture = picture.texture;
    quad.page = picture.page;
    quad.isGlow = effect.isGlow;
  }
}

}  // namespace engine
