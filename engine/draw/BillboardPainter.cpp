#include "engine/draw/BillboardPainter.h"

#include <cmath>
#include <cstddef>

#include "engine/draw/WorldShaders.h"

namespace engine {

namespace {

/// Returns the vector from the middle of a trail to its edge, at point `i`.
Vector3 SideOf(const Trail& trail, size_t i, Vector3 eye) {
  const size_t before = i > 0 ? i - 1 : i, after = i + 1 < trail.points.size() ? i + 1 : i;
  const Vector3 along = trail.points[after].place - trail.points[before].place;
  const Vector3 across = glm::cross(along, trail.points[i].place - eye);
  const float length = glm::length(across);
  return length > 1e-6f ? across * (trail.points[i].width * 0.5f / length) : Vector3(0);
}

}  // namespace

Vector4 Premultiplied(const Colour& c, bool isGlow) {
  return {c.r * c.a, c.g * c.a, c.b * c.a, isGlow ? 0 : c.a};
}

BillboardPainter::BillboardPainter()
    : _program(shaders::kBillboardVertex, shaders::kBillboardFragment, {"uPictures"}),
      _buffer(NewGlBuffer()),
      _array(NewGlVertexArray()) {
  glBindVertexArray(_array);
  glBindBuffer(GL_ARRAY_BUFFER, _buffer);
  const auto attribute = [](GLuint index, GLint parts, size_t offset) {
    glEnableVertexAttribArray(index);
    glVertexAttribPointer(index, parts, GL_FLOAT, GL_FALSE, sizeof(Corner),
                          reinterpret_cast<const void*>(offset));
  };
  attribute(0, 3, offsetof(Corner, place));
  attribute(1, 3, offsetof(Corner, texture));
  attribute(2, 4, offsetof(Corner, colour));
}

void BillboardPainter::Add(const std::array<Corner, 4>& square) {
  for (const size_t corner : {0, 1, 2, 0, 2, 3}) _corners.push_back(square[corner]);
}

void BillboardPainter::AddTrail(const Trail& trail, Vector3 eye) {
  for (size_t i = 1; i < trail.points.size(); ++i) {
    const Trail::Point &a = trail.points[i - 1], &b = trail.points[i];
    const Vector3 sideA = SideOf(trail, i - 1, eye), sideB = SideOf(trail, i, eye);
    const Vector4 colourA = Premultiplied(a.colour, trail.isGlow),
                  colourB = Premultiplied(b.colour, trail.isGlow);
    Add({{{a.place - sideA, {-1, 0, -1}, colourA},
          {a.place + sideA, {1, 0, -1}, colourA},
          {b.place + sideB, {1, 0, -1}, colourB},
          {b.place - sideB, {-1, 0, -1}, colourB}}});
  }
}

void BillboardPainter::AddParticle(const Particle& particle, const Quaternion& turn) {
  const Vector3 right = turn * Vector3(1, 0, 0), up = turn * Vector3(0, 1, 0);
  const float angle = glm::radians(particle.turn), half = particle.size * 0.5f;
  const Vector3 x = (right * std::cos(angle) + up * std::sin(angle)) * half;
  const Vector3 y = (up * std::cos(angle) - right * std::sin(angle)) * half;
  const Vector4 colour = Premultiplied(particle.colour, particle.isGlow);
  const Rect& part = particle.picture.texture;
  const auto page = static_cast<float>(particle.picture.page);
  Add({{{particle.place - x - y, {part.min.x, part.min.y, page}, colour},
        {particle.place - x + y, {part.min.x, part.max.y, page}, colour},
        {particle.place + x + y, {part.max.x, part.max.y, page}, colour},
        {particle.place + x - y, {part.max.x, part.min.y, page}, colour}}});
}

void BillboardPainter::Draw(const Frame& frame, const View& view, GLuint pictures) {
  _corners.clear();
  for (const Trail& trail : frame.trails)
    if (trail.layers & view.layers) AddTrail(trail, view.lens.place);
  for (const Particle& particle : frame.particles)
    if (particle.layers & view.layers) AddParticle(particle, view.lens.turn);
  if (_corners.empty()) return;

  glDisable(GL_CULL_FACE);
  glDepthMask(GL_FALSE);
  _program.Use();
  _program.Set("uSee", view.lens.Projection() * view.lens.View());
  BindGlTexture(0, GL_TEXTURE_2D_ARRAY, pictures);
  glBindVertexArray(_array);
  glBindBuffer(GL_ARRAY_BUFFER, _buffer);
  glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(_corners.size() * sizeof(Corner)), _corners.data(),
               GL_STREAM_DRAW);
  glDrawArrays(GL_TRIANGLES, 0, static_cast<GLsizei>(_corners.size()));
  glDepthMask(GL_TRUE);
}

}  // namespace engine
