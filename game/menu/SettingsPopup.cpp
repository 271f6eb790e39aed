#include "game/menu/SettingsPopup.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/ui/Toggle.h"

namespace quillmoor {

using namespace engine;

COMPONENT(SettingsPopup, Component, _sound, _haptic)
OPERATIONS(SettingsPopup, Hide)

void SettingsPopup::Awake() {
  Owner().GetOrAdd<ClipPlayer>().Play("clips/window-open");
}

void SettingsPopup::Hide() {
  if (!_isClosing) Close().Forget();
}

Task<> SettingsPopup::Close() {
  _isClosing = true;
  co_await Owner().GetOrAdd<ClipPlayer>().PlayToEnd("clips/window-close");
  Destroy(Ref<SceneObject>(Owner()));
}

}  // namespace quillmoor
