#include "engine/world/ModelView.h"

#include <cmath>
#include <map>

#include "engine/content/Catalogue.h"
#include "engine/ui/Interface.h"
#include "engine/world/WorldDrawer.h"

namespace engine {

COMPONENT(ModelView, Component, _model, colour, face, facePitch, light, grey, gloss, wiggle, isGlass,
          castsShadow, shown, shownAlong, cutColour, cutWobble, overlay, overlayColour, overlaySize, slide)

std::shared_ptr<const Model> Models::Get(const std::string& address) {
  static std::map<std::string, std::shared_ptr<const Model>> loaded;
  auto& model = loaded[address];
  if (model) return model;
  const auto file = Catalogue::Find(address);
  return model = std::make_shared<const Model>(file ? Model::Load(*file) : Model::Placeholder());
}

void ModelView::SetModel(std::string address) {
  if (address == _model) return;
  _model = std::move(address);
  MakeParts();  // now, so that clips find the parts when their `ClipPlayer` wakes
}

void ModelView::MakeParts() {
  for (const Part& part : std::exchange(_parts, {})) {
    if (part.object && part.object != Ref<SceneObject>(Owner())) Destroy(part.object);
  }
  if (_model.empty()) return;
  _loaded = Models::Get(_model);
  // A model with a single node that is not moved needs no child objects.
  const bool isSimple = _loaded->nodes.size() == 1 && _loaded->PlaceOf(0) == Matrix(1);
  std::vector<Ref<SceneObject>> objects;
  for (const Model::Node& node : _loaded->nodes) {
    Ref<SceneObject> object = Owner();
    if (!isSimple) {
      object =
          SceneObject::Create(node.name, node.parent < 0 ? Ref<SceneObject>(Owner()) : objects[node.parent]);
      object->SetLayer(Owner().Layer());
      object->Transform().SetHome(node.place);
      object->Transform().SetLocalRotation(node.turn);
      object->Transform().SetLocalScale(node.scale);
      object->SetActive(true);
    }
    objects.push_back(object);
    for (const int mesh : node.meshes) _parts.push_back({object, &_loaded->meshes[mesh]});
  }
}

void ModelView::OnEnable() {
  WorldDrawer::Models().push_back(this);
}
void ModelView::OnDisable() {
  std::erase(WorldDrawer::Models(), this);
}

Cut ModelView::CutNow() const {
  const float length = glm::length(shownAlong);
  if (shown >= 1 || length == 0) return {};
  const auto [min, max] = WorldBounds();
  const Vector3 along = shownAlong / length, middle = (min + max) * 0.5f;
  const float half = glm::dot((max - min) * 0.5f, glm::abs(along));
  const float fraction = std::max(shown, 0.0f);
  const Vector3 place = middle + along * (half * (fraction * 2.002f - 1.001f));

  // The cut does not sway when the model is nearly empty or full. Otherwise a corner would appear too early
  // or be missing.
  const float wobble = cutWobble * std::min(1.0f, 5 * std::min(fraction, 1 - fraction));
  const auto seconds = static_cast<float>(std::fmod(Clock::Now(), 1000.0));
  const Vector3 side =
      glm::normalize(glm::cross(along, std::abs(along.x) < 0.7f ? Vector3(1, 0, 0) : Vector3(0, 1, 0)));
  const Vector3 sway = side * std::sin(seconds * 5) + glm::cross(along, side) * std::cos(seconds * 4.1f);
  const Vector3 normal = glm::normalize(along + sway * wobble);
  return {normal, glm::dot(normal, place), cutColour};
}

Overlay ModelView::OverlayNow() const {
  if (overlay.empty() || overlaySize <= 0 || !Interface::Exists()) return {};
  const Vector3 place = Transform().Position();
  const Vector2 way = slide * static_cast<float>(std::fmod(Clock::Now(), 1000.0));
  return {Interface::Current().Pictures().Find(overlay), Vector2(place.x, place.y - place.z) + way,
          overlaySize, overlayColour};
}

void ModelView::AddTo(std::vector<MeshInstance>& meshes) const {
  const uint32_t layers = LayerBit(Owner().Layer());
  const Cut cut = CutNow();
  const Overlay picture = OverlayNow();
  for (const Part& part : _parts) {
    const SceneObject* object = part.object.Get();
    if (!object || !object->IsActiveInHierarchy() || object->Transform().LocalScale().x == 0) continue;
    MeshInstance& mesh = meshes.emplace_back();
    mesh.mesh = part.mesh;
    mesh.place = object->Transform().WorldMatrix();
    mesh.colour = colour;
    mesh.layers = layers;
    mesh.face = face;
    mesh.facePitch = facePitch;
    mesh.light = light;
    mesh.grey = grey;
    mesh.gloss = gloss;
    mesh.isGlass = isGlass;
    mesh.castsShadow = castsShadow;
    mesh.wiggle = wiggle;
    mesh.cut = cut;
    mesh.overlay = picture;
  }
}

std::pair<Vector3, Vector3> ModelView::WorldBounds() const {
  Vector3 min(1e9f), max(-1e9f);
  for (const Part& part : _parts) {
    if (!part.object) continue;
    for (int corner = 0; corner < 8; ++corner) {
      const Vector3 local{corner & 1 ? part.mesh->max.x : part.mesh->min.x,
                          corner & 2 ? part.mesh->max.y : part.mesh->min.y,
                          corner & 4 ? part.mesh->max.z : part.mesh->min.z};
      const Vector3 world = part.object->Transform().ToWorld(local);
      min = glm::min(min, world);
      max = glm::max(max, world);
    }
  }
  return {min, max};
}

}  // namespace engine
