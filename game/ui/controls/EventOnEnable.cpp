#include "game/ui/controls/EventOnEnable.h"

#include "engine/files/Preferences.h"
#include "game/core/SavedFiles.h"

namespace quillmoor {

using namespace engine;

COMPONENT(EventOnEnable, Component, onlySendOneEvent)

void EventOnEnable::OnEnable() {
  const std::string key = "event" + Owner().Name();
  Preferences& preferences = SavedFiles::Preferences();
  if (onlySendOneEvent && preferences.GetInt(key) != 1) preferences.SetInt(key, 1);
}

}  // namespace quillmoor
