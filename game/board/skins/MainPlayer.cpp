#include "game/board/skins/MainPlayer.h"

#include "game/board/skins/HumanoidAnimationControl.h"
#include "game/board/skins/SkinLoader.h"

namespace quillmoor {

using namespace engine;

COMPONENT(MainPlayer, Component, skinLoader, humanoidAnimationControl)

namespace {
Ref<MainPlayer> instance;
}

Ref<MainPlayer> MainPlayer::Instance() {
  return instance;
}

void MainPlayer::Awake() {
  instance = *this;
}

void MainPlayer::Update() {
  const Vector3 place = Transform().Position();
  if (place.y < 0) Transform().SetPosition({place.x, 0, place.z});
}

void MainPlayer::SetSkinIndex(int index) {
  skinLoader->LoadSkin(index);
  humanoidAnimationControl->SetSkin(*skinLoader->skin);
  humanoidAnimationControl->StopUpperBodyAction();
}

void MainPlayer::SetHumanoidAnimationControl(bool hold) {
  hold ? humanoidAnimationControl->Hold() : humanoidAnimationControl->StopUpperBodyAction();
}

}  // namespace quillmoor
