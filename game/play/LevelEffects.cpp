#include "game/play/LevelEffects.h"

#include "engine/content/Catalogue.h"
#include "engine/content/Template.h"
#include "game/board/level/LevelLoader.h"
#include "game/modes/treasure/TreasureIslandManager.h"

namespace quillmoor {

using namespace engine;

COMPONENT(LevelEffects, Component)

namespace {

const char* LabelOfLevel() {
  const LevelLoader& level = *LevelLoader::Instance();
  if (level.IsAllStarLevel) return "allstararenaingamevfx";
  const bool hasBuses = level.IsBusCalendarLevel || level.IsBusStage;
  return !hasBuses && TreasureIslandManager::IsEventRunning() ? "treasureislandingamevfx" : "";
}

}  // namespace

void LevelEffects::Awake() {
  LevelLoader::onLevelStarted.Add({*this, &LevelEffects::Show});
}

void LevelEffects::Show() {
  for (const std::string& address : Catalogue::WithLabel(LabelOfLevel()))
    Template::Load(address)->Show(Owner());
}

}  // namespace quillmoor
