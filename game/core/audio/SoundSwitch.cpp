#include "game/core/audio/SoundSwitch.h"

#include "engine/sound/SoundDevice.h"
#include "game/core/SavedFiles.h"
#include "services/publisher/Tidewell.h"

namespace quillmoor {

using namespace engine;

constexpr const char* kMutedKey = "isMuted";

bool SoundSwitch::IsMuted() {
  return SavedFiles::Preferences().GetInt(kMutedKey) == 1;
}

void SoundSwitch::SetMuted(bool isMuted) {
  SavedFiles::Preferences().SetInt(kMutedKey, isMuted ? 1 : 0);
  Restore();
  services::Tidewell::TrackCustomEvent("sound_status_changed", {{"status", isMuted ? "muted" : "unmuted"}});
}

void SoundSwitch::Restore() {
  SoundDevice::Current()->SetMuted(IsMuted());
}

}  // namespace quillmoor
