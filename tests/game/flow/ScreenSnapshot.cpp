#include "tests/game/flow/ScreenSnapshot.h"

#include <algorithm>
#include <cmath>

#include "engine/animation/Animator.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Painter.h"
#include "engine/world/Camera.h"
#include "engine/world/ModelView.h"
#include "game/board/GridItem.h"
#include "game/menu/IslandCharacter.h"
#include "tests/game/ui/Wiring.h"

namespace quillmoor {

using namespace engine;

namespace {

constexpr float kVisible = 0.02f;

/// Returns true for models that move at random: clouds, and the characters on the island.
bool Wanders(const ModelView& model) {
  return model.ModelAddress().starts_with("models/cloud") || model.Owner().FindAbove<IslandCharacter>();
}

/// Returns the path of an object. Blocks are reused, so those on the board are identified by their position.
std::string NameOf(const SceneObject& object) {
  const Ref<GridItem> item = object.FindAbove<GridItem>();
  if (!item) return object.Path();
  const Vector3 spot = glm::round(item->Transform().Position() * 2.0f) * 0.5f;
  return Format("{} at {} {}{}", item->ClassOf().name, spot.x + 0.0f, spot.z + 0.0f,
                object.Path().substr(item->Owner().Path().size()));
}

std::string ClipOf(Animator& figure) {
  const std::string& states = Get<std::string>(figure, "_states");
  const StateMachine::State* state = StateMachine::Load(states)->Find(figure.CurrentState());
  return state ? state->clip : "";
}

}  // namespace

float ScreenSnapshot::Course::Middle() const {
  std::vector<float> sorted = values;
  std::ranges::sort(sorted);
  return sorted[sorted.size() / 2];
}

float ScreenSnapshot::Course::Spread() const {
  std::vector<float> sorted = values;
  std::ranges::sort(sorted);
  const size_t rim = sorted.size() / 10;
  return sorted[sorted.size() - 1 - rim] - sorted[rim];
}

std::string ScreenSnapshot::Thing::Clip() const {
  const auto most = std::ranges::max_element(clips, {}, [](const auto& clip) { return clip.second; });
  return most == clips.end() ? "" : most->first;
}

void ScreenSnapshot::Look() {
  ++_looks;
  _met.clear();
  LookAtScreens();
  LookAtWorld();
}

void ScreenSnapshot::Add(const std::string& path, Vector2 place, Vector2 size, float opacity,
                         std::string clip) {
  const int before = _met[path]++;
  Thing& thing = _things[before == 0 ? path : Format("{} ({})", path, before + 1)];
  thing.x.values.push_back(place.x);
  thing.y.values.push_back(place.y);
  thing.width.values.push_back(size.x);
  thing.height.values.push_back(size.y);
  thing.opacity.values.push_back(opacity);
  if (!clip.empty()) ++thing.clips[clip];
}

void ScreenSnapshot::LookAtScreens() {
  Interface& interface = Interface::Current();
  interface.LayOut();
  const Vector2 screen = interface.Screen();
  const auto look = [&](const auto& self, engine::Box& box, float opacity) -> void {
    if (const Ref<Group> group = box.Owner().Find<Group>()) opacity *= group->Alpha();
    if (opacity < kVisible) return;
    const auto corners = box.Corners();
    const Vector2 size = glm::abs(corners[2] - corners[0]), middle = (corners[0] + corners[2]) * 0.5f;
    const bool isOnScreen = glm::all(glm::lessThan(glm::abs(middle - screen * 0.5f), (screen + size) * 0.5f));
    if (box.Owner().Find<Painter>() && isOnScreen && size.x > 0.5f && size.y > 0.5f)
      Add(box.Owner().Path(), middle, size, opacity, "");
    for (engine::Box* child : box.Children()) {
      if (child->Owner().IsActive()) self(self, *child, opacity);
    }
  };
  for (const Ref<Canvas>& canvas : interface.Canvases()) look(look, *canvas->Owner().Find<engine::Box>(), 1);
}

/// Adds the models of the 3D scene, as the camera sees them.
void ScreenSnapshot::LookAtWorld() {
  const Ref<Camera> camera = Camera::Main();
  if (!camera) return;
  const Lens lens = camera->Lens();
  const Vector2 screen = Interface::Current().Screen();
  for (const Ref<ModelView>& model : FindAll<ModelView>()) {
    if (model->Owner().FindAbove<Canvas>() || Wanders(*model)) continue;
    const auto [least, most] = model->WorldBounds();
    if (least.x > most.x) continue;
    const Vector3 middle = (least + most) * 0.5f, half = (most - least) * 0.5f;
    const Vector2 place(lens.WorldToScreen(middle));
    const Vector2 size(
        glm::length(Vector2(lens.WorldToScreen(middle + camera->Transform().Right() * half.x)) - place),
        glm::length(Vector2(lens.WorldToScreen(middle + Vector3(0, half.y, 0))) - place));
    if (glm::any(glm::greaterThan(glm::abs(place - screen * 0.5f), screen * 0.5f))) continue;
    Add(NameOf(model->Owner()), place, 2.0f * size, 1, "");
  }
  for (const Ref<Animator>& figure : FindAll<Animator>()) {
    if (figure->Owner().FindAbove<Canvas>() || figure->Owner().FindAbove<IslandCharacter>()) continue;
    const Vector2 place(lens.WorldToScreen(figure->Transform().Position()));
    Add(NameOf(figure->Owner()) + " moves", place, Vector2(0), 1, ClipOf(*figure));
  }
}

bool ScreenSnapshot::IsThere(const Thing& thing) const {
  return 2 * std::ssize(thing.x.values) > _looks;
}

std::vector<std::string> ScreenSnapshot::Differences(const ScreenSnapshot& second) const {
  std::vector<std::string> all;
  const auto compare = [&](const std::string& path, const char* what, const Course& a, const Course& b,
                           float slack) {
    const float way = std::abs(a.Middle() - b.Middle());
    if (way > slack + a.Spread() + b.Spread())
      all.push_back(Format("{}: {} {}, then {}", path, what, a.Middle(), b.Middle()));
  };
  for (const auto& [path, thing] : _things) {
    const auto other = second._things.find(path);
    const bool isSecond = other != second._things.end() && second.IsThere(other->second);
    if (IsThere(thing) && !isSecond) all.push_back(path + ": only the first time");
    if (!IsThere(thing) || !isSecond) continue;
    const Thing& then = other->second;
    constexpr float kPixels = 10, kOpacity = 0.03f;
    compare(path, "x", thing.x, then.x, kPixels);
    compare(path, "y", thing.y, then.y, kPixels);
    compare(path, "width", thing.width, then.width, kPixels);
    compare(path, "height", thing.height, then.height, kPixels);
    compare(path, "opacity", thing.opacity, then.opacity, kOpacity);
    if (thing.Clip() != then.Clip())
      all.push_back(Format("{}: {}, then {}", path, thing.Clip(), then.Clip()));
  }
  for (const auto& [path, thing] : second._things) {
    const auto other = _things.find(path);
    if (second.IsThere(thing) && (other == _things.end() || !IsThere(other->second)))
      all.push_back(path + ": only the second time");
  }
  return all;
}

}  // namespace quillmoor
