#include "engine/world/ModelView.h"

#include <map>

#include "engine/content/Catalogue.h"
#include "engine/world/WorldDrawer.h"

namespace engine {

COMPONENT(ModelView, Component, _model, colour, face, facePitch, light, grey, gloss, shownBelow, wiggle,
          isGlass, castsShadow)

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
  MakeParts();  // at once, so that clips find the parts when their player wakes
}

void ModelView::MakeParts() {
  for (const Part& part : std::exchange(_parts, {})) {
    if (part.object && part.object != Ref<SceneObject>(Owner())) Destroy(part.object);
  }
  if (_model.empty()) return;
  _loaded = Models::Get(_model);
  // A model of one part at rest needs no objects of its own.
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

void ModelView::AddTo(std::vector<MeshInstance>& meshes) const {
  const uint32_t layers = LayerBit(Owner().Layer());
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
    mesh.shownBelow = shownBelow;
    mesh.wiggle = wiggle;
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
