#include "game/meta/island/IslandLevels.h"

#include "game/meta/island/DioramaManager.h"

namespace quillmoor {

COMPONENT(IslandLevels, LevelListener)

void IslandLevels::OnStarted(const LevelFacts&) {
  DioramaManager::ClearAmmo();
}

void IslandLevels::OnGivenUp(const LevelFacts&) {
  DioramaManager::ClearAmmo();
}

}  // namespace quillmoor
