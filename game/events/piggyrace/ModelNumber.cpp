#include "game/events/piggyrace/ModelNumber.h"

#include "engine/draw/Model.h"
#include "engine/world/ModelView.h"

namespace quillmoor {

using namespace engine;

COMPONENT(ModelNumber, Component, _figures, _colour, _gap)

void ModelNumber::SetText(const std::string& text) {
  for (const Ref<SceneObject>& old : Owner().Children()) Destroy(old);
  float end = 0;
  std::vector<Ref<SceneObject>> figures;
  for (const char letter : text) {
    const std::string name = letter == '%' ? "percent" : letter == '.' ? "point" : std::string(1, letter);
    SceneObject& figure = SceneObject::Create(name, Owner());
    ModelView& model = figure.Add<ModelView>();
    model.SetModel(Format("{}/{}", _figures, name));
    model.colour = _colour;
    const Mesh& mesh = Models::Get(model.ModelAddress())->meshes.front();
    figure.Transform().SetLocalPosition({end - mesh.min.x, 0, 0});
    end += mesh.max.x - mesh.min.x + _gap;
    figure.SetActive(true);
    figures.emplace_back(figure);
  }
  for (const Ref<SceneObject>& figure : figures) {
    SceneTransform& place = figure->Transform();
    place.SetLocalPosition(place.LocalPosition() - Vector3((end - _gap) / 2, 0, 0));
  }
}

}  // namespace quillmoor
