#include "engine/ui/Painter.h"

#include <algorithm>

namespace engine {

COMPONENT(Painter, Component)
COMPONENT(Group, Component)

Quad& Brush::Add(const Matrix& world, Rect area, Quad::Kind kind) {
  const auto at = [&world](float x, float y) { return Vector2(world * Vector4(x, y, 0, 1)); };
  Quad& quad = list.quads.emplace_back();
  quad.kind = kind;
  quad.clip = clip;
  quad.corners = {at(area.min.x, area.min.y), at(area.min.x, area.max.y), at(area.max.x, area.max.y),
                  at(area.max.x, area.min.y)};
  quad.size = area.Size() * Scale(world);
  return quad;
}

float Brush::Scale(const Matrix& world) {
  return std::max(glm::length(Vector2(world[0])), glm::length(Vector2(world[1])));
}

void Brush::ClipTo(const std::array<Vector2, 4>& corners, float radius, float fade) {
  const Rect previous = list.clips[clip].area;
  const Vector2 min = glm::min(corners[0], corners[2]), max = glm::max(corners[0], corners[2]);
  clip = static_cast<uint16_t>(list.clips.size());
  list.clips.push_back({{glm::max(previous.min, min), glm::min(previous.max, max)}, radius, fade});
}

Vector2 Painter::NaturalSize(float) const {
  return {0, 0};
}

void Painter::OnEnable() {
  Box& box = Owner().GetOrAdd<Box>();
  _box = box;
  // The order of the components is the order of drawing, also after one was switched off and on.
  const auto& components = Owner().Components();
  const auto placeOf = [&components](const Painter* painter) {
    return std::ranges::find(components, painter,
                             [](const auto& c) { return dynamic_cast<Painter*>(c.get()); });
  };
  const auto place =
      std::ranges::find_if(box._painters, [&](Painter* other) { return placeOf(other) > placeOf(this); });
  box._painters.insert(place, this);
  box.Changed();
}

void Painter::OnDisable() {
  if (!_box) return;
  std::erase(_box->_painters, this);
  _box->Changed();
}

void Painter::SizeChanged() const {
  if (_box) _box->Changed();
}

void Group::OnEnable() {
  Owner().GetOrAdd<Box>()._group = this;
}

void Group::OnDisable() {
  if (const Ref<Box> box = Owner().Find<Box>()) box->_group = nullptr;
}

Motion<float> Group::FadeTo(float alpha, float seconds) {
  return Motion(Property{*this, [this] { return _alpha; }, [this](float a) { _alpha = a; }}, alpha, seconds);
}

}  // namespace engine
