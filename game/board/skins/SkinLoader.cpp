#include "game/board/skins/SkinLoader.h"

#include "game/board/skins/Skin.h"
#include "game/board/skins/SkinManager.h"

namespace quillmoor {

using namespace engine;

COMPONENT(SkinLoader, Component, skin)

void SkinLoader::LoadSkin(int skinIndex) {
  SceneObject& worn = skin->Owner();
  Skin& next = SkinManager::Instance()->InstantiateSkin(skinIndex);
  next.Owner().SetParentLocally(worn.Parent());
  SceneTransform& place = next.Transform();
  place.SetLocalPosition({0, worn.Transform().Position().y, 0});
  place.SetLocalRotation(worn.Transform().LocalRotation());
  worn.SetActive(false);
  next.Owner().SetActive(true);
  if (const Ref<SceneObject> hips = next.GetHips(), wornHips = skin->GetHips(); hips && wornHips) {
    hips->Transform().SetPosition(wornHips->Transform().Position());
    hips->Transform().SetRotation(wornHips->Transform().Rotation());
  }
  next.CopyPoseOf(*skin);
  Destroy(Ref<SceneObject>(worn));
  skin = next;
}

}  // namespace quillmoor
