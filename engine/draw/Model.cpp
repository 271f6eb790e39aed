#include "engine/draw/Model.h"

#include <atomic>
#include <glm/gtc/matrix_transform.hpp>
#include <system_error>

#include "engine/Log.h"
#include "engine/draw/GlbReader.h"
#include "engine/files/Disk.h"

namespace engine {

MeshId::MeshId() {
  static std::atomic<uint32_t> next{1};
  _value = next++;
}

void Mesh::Measure() {
  constexpr float kFar = 1e30f;
  min = Vector3(kFar), max = Vector3(-kFar);
  Vector3 faceMin(kFar), faceMax(-kFar);
  for (const Vertex& vertex : vertices) {
    min = glm::min(min, vertex.place), max = glm::max(max, vertex.place);
    if (vertex.face < 128) continue;
    faceMin = glm::min(faceMin, vertex.place), faceMax = glm::max(faceMax, vertex.place);
  }
  if (vertices.empty()) min = max = Vector3(0);
  faceMiddle = faceMin.x > faceMax.x ? (min + max) * 0.5f : (faceMin + faceMax) * 0.5f;
}

Mesh Mesh::Box(Vector3 size, Colour colour) {
  Mesh mesh;
  const auto byte = [](float value) { return static_cast<uint8_t>(value * 255 + 0.5f); };
  for (int side = 0; side < 6; ++side) {
    const int axis = side / 2;
    const float sign = side % 2 ? 1.0f : -1.0f;
    Vector3 normal(0), across(0), up(0);
    normal[axis] = sign, across[(axis + 1) % 3] = sign, up[(axis + 2) % 3] = 1;
    const auto first = static_cast<uint16_t>(mesh.vertices.size());
    for (const Vector2 corner : {Vector2(-1, -1), Vector2(1, -1), Vector2(1, 1), Vector2(-1, 1)}) {
      Vertex vertex{};
      vertex.place = (normal + across * corner.x + up * corner.y) * size * 0.5f;
      vertex.normal[axis] = static_cast<int16_t>(sign * 32767);
      vertex.colour = {byte(colour.r), byte(colour.g), byte(colour.b), 128};
      mesh.vertices.push_back(vertex);
    }
    for (const int corner : {0, 1, 2, 0, 2, 3}) mesh.corners.push_back(static_cast<uint16_t>(first + corner));
  }
  mesh.Measure();
  return mesh;
}

Model Model::Placeholder() {
  Model model;
  model.meshes.push_back(Mesh::Box(Vector3(0.9f), {1, 0, 0.8f, 1}));
  model.nodes.push_back({.name = "placeholder", .place = {0, 0.45f, 0}, .meshes = {0}});
  return model;
}

namespace {
Model Refuse(std::string_view name, std::string_view why) {
  Log::Error(std::string(name) + ": unreadable model: " + std::string(why));
  return Model::Placeholder();
}
}  // namespace

Model Model::Read(std::span<const std::byte> glb, std::string_view name) {
  try {
    return ReadGlb(glb);
  } catch (const std::exception& error) {
    return Refuse(name, error.what());
  }
}

Model Model::Load(const std::filesystem::path& file) {
  try {
    const std::optional<std::string> bytes = Disk::Device().Read(file);
    return bytes ? Read(std::as_bytes(std::span(*bytes)), file.string())
                 : Refuse(file.string(), "there is no such file");
  } catch (const std::system_error& error) {
    return Refuse(file.string(), error.what());
  }
}

int Model::FindNode(std::string_view name) const {
  for (size_t i = 0; i < nodes.size(); ++i)
    if (nodes[i].name == name) return static_cast<int>(i);
  return -1;
}

Matrix Model::PlaceOf(int node) const {
  Matrix place(1);
  for (int i = node; i >= 0; i = nodes[i].parent) {
    const Node& at = nodes[i];
    place = glm::translate(Matrix(1), at.place) * glm::mat4_cast(at.turn) * glm::scale(Matrix(1), at.scale) *
            place;
  }
  return place;
}

size_t Model::Triangles() const {
  size_t count = 0;
  for (const Node& node : nodes)
    for (const int mesh : node.meshes) count += meshes[mesh].corners.size() / 3;
  return count;
}

}  // namespace engine
