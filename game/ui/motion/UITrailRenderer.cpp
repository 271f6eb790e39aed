#include "game/ui/motion/UITrailRenderer.h"

namespace quillmoor {

using namespace engine;

COMPONENT(UITrailRenderer, PictureView, _curve, _subdivisions, _stretch)

void UITrailRenderer::OnEnable() {
  PictureView::OnEnable();
  _oldPosition = Transform().Position();
}

void UITrailRenderer::Update() {
  constexpr float kStill = 1e-5f;
  const Vector2 way(Transform().Position() - _oldPosition);
  if (glm::length(way) >= kStill) _displacement = way;
  _oldPosition = Transform().Position();
  _displacement *= _stretch * Clock::DeltaTime();
}

void UITrailRenderer::Paint(Brush& brush, Rect area) {
  if (PictureName().empty() || _subdivisions < 1) return;
  const PictureAtlas::Piece& piece = brush.pictures.Find(PictureName());
  const Matrix& world = Transform().WorldMatrix();
  const auto onScreen = [&world](Vector2 place) { return Vector2(world * Vector4(place, 0, 1)); };
  const float count = static_cast<float>(_subdivisions);
  Vector2 left = Vector2(area.min.x * _curve.At(1), area.min.y) - _displacement;
  Vector2 right = Vector2(area.max.x * _curve.At(1), area.min.y) - _displacement;
  for (int k = 1; k <= _subdivisions; ++k) {
    const float step = static_cast<float>(k), rest = (count - step) / count, breadth = _curve.At(rest);
    const float aside = rest * _displacement.x / (step + 1);
    const float y = area.min.y + area.Size().y * step / count - rest * _displacement.y;
    const Vector2 topLeft{breadth * area.min.x - aside, y}, topRight{breadth * area.max.x - aside, y};
    Quad& quad = brush.Add(world, area, Quad::Kind::Picture);
    quad.corners = {onScreen(left), onScreen(topLeft), onScreen(topRight), onScreen(right)};
    quad.page = piece.page;
    quad.texture = piece.texture;
    quad.texture.min.y += piece.texture.Size().y * (step - 1) / count;
    quad.texture.max.y = piece.texture.min.y + piece.texture.Size().y * step / count;
    quad.colours.fill(colour.WithAlpha(colour.a * brush.opacity));
    quad.isGlow = isGlow;
    left = topLeft, right = topRight;
  }
}

}  // namespace quillmoor
