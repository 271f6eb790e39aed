#include "game/modes/arena/ArenaWorld.h"

#include "engine/sound/SoundDevice.h"
#include "engine/ui/Painter.h"
#include "engine/world/Camera.h"
#include "game/data/PlayerProfile.h"
#include "game/meta/island/DioramaPager.h"
#include "game/modes/arena/AllStarArenaManager.h"
#include "game/ui/figures/BlockAppearanceController.h"
#include "game/ui/text/CountdownLabel.h"

namespace quillmoor {

using namespace engine;

COMPONENT(ArenaWorld, Component, _arena, _player, _time, _heading, _top, _bottom, _seconds, _depth)

void ArenaWorld::OnEnable() {
  PlayerProfile& profile = PlayerProfile::Instance();
  _player->Wear(profile.GetPlayerSkin(),
                profile.FindAppearanceItem(profile.appearanceData().selectedAccessory));
  _time->Count(&AllStarArenaManager::TimeLeft);
}

ArenaWorld::Sky ArenaWorld::CurrentSky() {
  const Ref<Camera> camera = Camera::Main();
  return camera ? Sky{camera->top, camera->bottom} : Sky{};
}

void ArenaWorld::Rise(const Sky& island, bool isInstant) {
  if (const Ref<DioramaPager> pager = DioramaPager::Instance()) {
    pager->UnfocusDiorama();
    _island = pager->Owner();
    _island->SetActive(false);
  }
  _islandSky = island;
  _camera = Camera::Main();
  if (_camera) ChangeSky({_top, _bottom}, isInstant ? 0 : _seconds);
  if (isInstant) return;
  SoundDevice::Current()->Play("sounds/whoosh");
  const float height = _arena->Transform().LocalPosition().y;
  _arena->Transform().MoveLocalYTo(height, _seconds).From(height - _depth).Ease(Ease::OutBack).Play();
}

void ArenaWorld::ChangeSky(const Sky& sky, float seconds) {
  const Ref<Camera> camera = _camera;
  Motion(Property{*camera, [camera] { return camera->top; }, [camera](Colour c) { camera->top = c; }},
         sky.top, seconds)
      .Play();
  Motion(Property{*camera, [camera] { return camera->bottom; }, [camera](Colour c) { camera->bottom = c; }},
         sky.bottom, seconds)
      .Play();
}

void ArenaWorld::Leave() {
  SoundDevice::Current()->Play("sounds/whoosh");
  RestoreIsland();
  Destroy(Owner());
}

void ArenaWorld::RestoreIsland() {
  if (_camera) ChangeSky(_islandSky, _seconds);
  _camera = {};
  if (_island) _island->SetActive(true);
}

void ArenaWorld::OnDestroy() {
  if (_camera) RestoreIsland();
}

}  // namespace quillmoor
