#include "game/meta/island/TownsfolkGroup.h"

#include "engine/Random.h"
#include "engine/content/Template.h"
#include "engine/world/ModelView.h"

namespace quillmoor {

using namespace engine;

COMPONENT(TownsfolkGroup, Component, folks)

TownsfolkGroup& TownsfolkGroup::Make(SceneObject& building) {
  const Ref<SceneObject> place = building.FindChild("Townsfolk");
  SceneObject& object =
      Template::Load("islands/Townfolks")->MakeCopy(place ? place : Ref<SceneObject>(building));
  // They are of one size, however large the building is.
  object.Transform().SetLocalScale(1 / std::max(0.01f, building.Transform().LocalScale().x));
  object.SetActive(true);
  return object.GetOrAdd<TownsfolkGroup>();
}

void TownsfolkGroup::PopOut(bool isAnimated) {
  constexpr float kRise = 0.5f, kFall = 0.25f, kLeap = 0.8f;
  for (const Ref<SceneObject>& person : folks) {
    person->SetActive(true);
    if (!isAnimated) continue;
    SceneTransform& place = person->Transform();
    const float ground = place.LocalPosition().y;
    const Vector3 size = place.LocalScale();
    Sequence(*this)
        .Append(place.MoveLocalYTo(ground + kLeap, kRise).From(ground).Ease(Ease::OutQuad))
        .Append(place.MoveLocalYTo(ground, kFall).Ease(Ease::InQuad))
        .Insert(0, place.ScaleTo(size, kRise).From(Vector3(0)).Ease(Ease::OutBack))
        .Play();
  }
}

}  // namespace quillmoor
