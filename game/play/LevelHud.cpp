#include "game/play/LevelHud.h"

#include "game/settings/SettingsManager.h"

namespace quillmoor {

using namespace engine;

COMPONENT(LevelHud, Component)
OPERATIONS(LevelHud, OpenSettings)

void LevelHud::OpenSettings() {
  SettingsManager::Open();
}

}  // namespace quillmoor
