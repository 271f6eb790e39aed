#include "game/board/level/BoardEffect.h"

#include "engine/content/Template.h"

namespace quillmoor {

using namespace engine;

Task<> BoardEffect::Show(std::string address, Ref<SceneObject> parent, Vector3 place, float seconds) {
  const Ref<SceneObject> effect = Template::Load(address)->MakeCopy(parent);
  effect->Transform().SetPosition(place);
  effect->SetActive(true);
  co_await Seconds(seconds);
  Destroy(effect);
}

}  // namespace quillmoor
