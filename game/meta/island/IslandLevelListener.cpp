#include "game/meta/island/IslandLevelListener.h"

#include "game/data/OnboardingManager.h"
#include "game/meta/island/DioramaManager.h"
#include "game/meta/missions/MissionObjectivesController.h"

namespace quillmoor {

COMPONENT(IslandLevelListener, LevelListener)

void IslandLevelListener::OnStarted(const LevelFacts&) {
  DioramaManager::ClearAmmo();
}

void IslandLevelListener::OnWon(const LevelFacts& level) {
  if (MissionObjectivesController::IsUnlocked()) return;  // claimed missions build instead
  if (level.number < OnboardingManager::dioramaFirstLevel()) return DioramaManager::ClearAmmo();
  DioramaManager::ApplyAmmo();
}

void IslandLevelListener::OnGivenUp(const LevelFacts&) {
  DioramaManager::ClearAmmo();
}

}  // namespace quillmoor
