#include "engine/draw/Lens.h"

#include <glm/gtc/matrix_transform.hpp>

namespace engine {

Lens Lens::From(Vector3 place, Vector3 target) {
  Lens lens;
  lens.place = place;
  const Vector3 ahead = target - place;
  if (glm::dot(ahead, ahead) < 1e-12f) return lens;
  const Vector3 direction = glm::normalize(ahead);
  const bool isUpright = std::abs(direction.y) > 0.9999f;
  lens.turn = glm::quatLookAt(direction, isUpright ? Vector3(0, 0, -1) : Vector3(0, 1, 0));
  return lens;
}

Matrix Lens::View() const {
  return glm::translate(glm::mat4_cast(glm::conjugate(turn)), -place);
}

Matrix Lens::Projection() const {
  const Vector2 size = glm::max(area.Size(), Vector2(1));
  const float shape = size.x / size.y;
  if (!isOrthographic) return glm::perspective(glm::radians(fieldOfView), shape, nearest, farthest);
  const float half = height * 0.5f;
  return glm::ortho(-half * shape, half * shape, -half, half, nearest, farthest);
}

Vector3 Lens::WorldToViewport(Vector3 point) const {
  const Vector4 seen = View() * Vector4(point, 1);
  const Vector4 clip = Projection() * seen;
  const float w = std::abs(clip.w) < 1e-6f ? 1e-6f : clip.w;
  return {clip.x / w * 0.5f + 0.5f, clip.y / w * 0.5f + 0.5f, -seen.z};
}

Vector3 Lens::ViewportToWorld(Vector3 point) const {
  const Matrix projection = Projection();
  const float reach = isOrthographic ? 1 : point.z;
  const Vector3 seen((point.x * 2 - 1) * reach / projection[0][0],
                     (point.y * 2 - 1) * reach / projection[1][1], -point.z);
  return place + turn * seen;
}

Vector3 Lens::ScreenToViewport(Vector3 point) const {
  const Vector2 fraction = (Vector2(point) - area.min) / glm::max(area.Size(), Vector2(1));
  return {fraction, point.z};
}

Vector3 Lens::ViewportToScreen(Vector3 point) const {
  return {area.min + Vector2(point) * glm::max(area.Size(), Vector2(1)), point.z};
}

Vector3 Lens::WorldToScreen(Vector3 point) const {
  return ViewportToScreen(WorldToViewport(point));
}

Vector3 Lens::ScreenToWorld(Vector3 point) const {
  return ViewportToWorld(ScreenToViewport(point));
}

Ray Lens::RayAt(Vector2 screenPoint) const {
  const Vector3 start = ScreenToWorld({screenPoint, nearest});
  return {start, glm::normalize(ScreenToWorld({screenPoint, nearest + 1}) - start)};
}

}  // namespace engine
