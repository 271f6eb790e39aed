#include "engine/world/WorldLabel.h"

#include "engine/ui/Interface.h"
#include "engine/ui/Label.h"
#include "engine/ui/LookPainter.h"
#include "engine/world/Camera.h"

namespace engine {

COMPONENT(WorldLabel, Component, _text, _key, _style, _height, _width, _lines, _look)

namespace {
constexpr int kBehindEverything = -100;
constexpr float kTypeSize = 64;

/// All labels of the world lie on one canvas behind the interface.
Ref<SceneObject> LabelCanvas(const Scene& scene) {
  for (const Ref<SceneObject>& root : scene.Roots()) {
    if (root->Name() == "world labels") return root;
  }
  return {};
}
}  // namespace

Label& WorldLabel::TheLabel() {
  if (_object) return *_object->Find<Label>();
  Ref<SceneObject> canvas = LabelCanvas(Owner().Scene());
  if (!canvas) {
    canvas = SceneObject::CreateIn(Owner().Scene(), "world labels");
    canvas->Add<Canvas>().SetOrder(kBehindEverything);
    canvas->SetActive(true);
  }
  SceneObject& object = SceneObject::Create(Owner().Name(), canvas);
  Box& box = object.Add<Box>();
  box.anchor = Vector2(0.5f);
  if (_width > 0) box.width = Measure::Of(_width / _height * kTypeSize);
  if (!_look.empty()) {
    box.padding = {14, 30, 18, 30};
    object.Add<Group>().blocksInput = false;
    object.Add<LookPainter>().SetLook(_look);
  }
  Label& label = object.Add<Label>();
  label.SetStyle(_style);
  label.Change({.size = kTypeSize, .lines = _lines});
  _key.empty() ? label.SetText(_text) : label.SetKey(_key);
  _object = object;
  return label;
}

void WorldLabel::SetText(std::string text) {
  _text = std::move(text);
  TheLabel().SetText(_text);
}

void WorldLabel::OnEnable() {
  TheLabel();
  _object->SetActive(true);
}
void WorldLabel::OnDisable() {
  if (_object) _object->SetActive(false);
}
void WorldLabel::OnDestroy() {
  Destroy(_object);
}

void WorldLabel::LateUpdate() {
  const Ref<Camera> camera = Camera::Main();
  if (!camera || !_object) return;
  const Lens lens = camera->Lens();
  const Vector3 place = Transform().Position();
  const Vector3 screen = lens.WorldToScreen(place);
  const Vector3 above =
      lens.WorldToScreen(place + camera->Transform().Up() * (_height * Transform().WorldScale().y));
  const float unit = Interface::Current().Unit();
  SceneTransform& label = _object->Transform();
  const Vector2 middle = Interface::Current().Screen() * 0.5f;
  label.SetLocalPosition(Vector3((Vector2(screen) - middle) / unit, 0));
  label.SetLocalScale(glm::distance(Vector2(above), Vector2(screen)) / unit / kTypeSize);
}

}  // namespace engine
