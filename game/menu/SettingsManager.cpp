#include "game/menu/SettingsManager.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/ui/Toggle.h"
#include "game/core/audio/SoundSwitch.h"
#include "game/core/haptics/Haptics.h"

namespace quillmoor {

using namespace engine;

COMPONENT(SettingsManager, Component, _sound, _haptic)
OPERATIONS(SettingsManager, Hide)

void SettingsManager::Awake() {
  Owner().GetOrAdd<ClipPlayer>().Play("clips/window-open");
  _sound->onChanged.Add({*this, [](bool isOn) { SoundSwitch::SetMuted(!isOn); }});
  _haptic->onChanged.Add({*this, &SettingsManager::SwitchHaptic});
}

void SettingsManager::Start() {
  _sound->ShowOn(!SoundSwitch::IsMuted());
  _haptic->ShowOn(Haptics::hapticEnabled());
}

void SettingsManager::SwitchHaptic(bool isOn) {
  if (!isOn) return Haptics::DisableHaptic();
  Haptics::EnableHaptic();
  Haptics::HapticMedium();  // the player feels what was switched on
}

void SettingsManager::Hide() {
  if (!_isClosing) Close().Forget();
}

Task<> SettingsManager::Close() {
  _isClosing = true;
  co_await Owner().GetOrAdd<ClipPlayer>().PlayToEnd("clips/window-close");
  Destroy(Ref<SceneObject>(Owner()));
}

}  // namespace quillmoor
