#include "game/meta/island/GrowingModels.h"

#include <algorithm>

#include "engine/animation/ClipPlayer.h"
#include "engine/world/ModelView.h"

namespace quillmoor {

using namespace engine;

GrowingModels::GrowingModels(SceneObject& building) : _building(building) {
  const Ref<SceneObject> townsfolk = building.FindChild("Townsfolk");
  Vector3 least(1e9f), most(-1e9f);
  for (const Ref<ModelView>& model : building.FindAllBelow<ModelView>()) {
    bool isPerson = false;
    for (Ref<SceneObject> above = model->Owner(); above && above != Ref<SceneObject>(building);
         above = above->Parent()) {
      isPerson |= townsfolk && above == townsfolk;
    }
    if (isPerson) continue;
    const auto [low, high] = model->WorldBounds();
    least = glm::min(least, low);
    most = glm::max(most, high);
    _parts.push_back({.solid = model, .from = low.y, .to = high.y});
  }
  if (_parts.empty()) return;
  const float height = std::max(0.01f, most.y - least.y);
  for (Part& part : _parts) {
    part.from = (part.from - least.y) / height;
    part.to = (part.to - least.y) / height;
  }
  const Vector3 middle = (least + most) * 0.5f;
  _bottom = building.Transform().ToLocal({middle.x, least.y, middle.z});
  _top = building.Transform().ToLocal({middle.x, most.y, middle.z});
  _halfWidth = most.x - middle.x;
}

int GrowingModels::Show(float share) {
  int whole = 0;
  for (Part& part : _parts) {
    const float height = std::max(0.001f, part.to - part.from);
    const float own = std::clamp((share - part.from) / height, 0.0f, 1.0f);
    ShowPart(part, share >= 1 ? 1 : own);
    if (own >= 1) ++whole;
  }
  // Its wheels turn once they are all there.
  if (!_building) return whole;
  for (const Ref<ClipPlayer>& clips : _building->FindAllBelow<ClipPlayer>()) {
    if (clips->Owner().Find<ModelView>()) clips->SetEnabled(share >= 1);
  }
  return whole;
}

void GrowingModels::SetInWork(bool isInWork) {
  _isInWork = isInWork;
  for (Part& part : _parts) {
    if (part.glass) ShowPart(part, part.solid->shown);
  }
}

void GrowingModels::ShowPart(Part& part, float share) const {
  if (!part.solid) return;
  part.solid->shown = share;
  part.solid->SetEnabled(share > 0);
  if (share >= 1) {
    if (part.glass) Destroy(std::exchange(part.glass, {})->Owner());
    return;
  }
  if (!part.glass) part.glass = MakeGlass(*part.solid);
  constexpr float kDense = 1.7f, kFaint = 0.9f;
  part.glass->shown = 1 - share;
  part.glass->colour.a = _isInWork ? kDense : kFaint;
}

ModelView& GrowingModels::MakeGlass(const ModelView& solid) {
  SceneObject& object = SceneObject::Create("glass", solid.Owner());
  object.SetLayer(solid.Owner().Layer());
  auto& glass = object.Add<ModelView>();
  glass.SetModel(solid.ModelAddress());
  glass.colour = solid.colour;
  glass.isGlass = true;
  glass.light = 1.6f;  // what is to come tempts, also before the sky
  glass.castsShadow = false;
  glass.shownAlong = {0, -1, 0};
  glass.cutColour = {1, 1, 1, 0};
  object.SetActive(true);
  return glass;
}

void GrowingModels::SetWiggle(float wiggle) {
  for (const Part& part : _parts) {
    if (part.solid) part.solid->wiggle = wiggle;
    if (part.glass) part.glass->wiggle = wiggle;
  }
}

Vector3 GrowingModels::PlaceAt(float share) const {
  return _building ? _building->Transform().ToWorld(Blend(_bottom, _top, share)) : Vector3(0);
}

}  // namespace quillmoor
