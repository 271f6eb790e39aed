#include "game/board/GridItem.h"

#include "game/board/Grid.h"
#include "game/board/level/BoardMoodManager.h"
#include "game/board/level/GameManager.h"
#include "game/board/level/MoveManager.h"
#include "game/core/haptics/Haptics.h"

namespace quillmoor {

using namespace engine;

COMPONENT(GridItem, Component)
COMPONENT(Exit, GridItem)

BoardMoodManager* GridItem::_moodManager() {
  const Ref<GameManager> game = GameManager::Instance();
  return game ? game->boardMoodManager.get() : nullptr;
}

GameManager& GridItem::Game() {
  return *GameManager::Instance();
}

Grid& GridItem::Board() {
  return *GetGridSpot()->Owner().FindAbove<Grid>();
}

void GridItem::RecordChange() {
  Game().moveManager->MoveGridItem(*this);
}

void GridItem::Stuck() {
  const Vector3 home = Owner().Parent()->Transform().Position();
  Transform().StopMotions();
  constexpr float kThere = 0.2f;
  Transform().MoveTo(home + Vector3(0, 0, 0.5f), kThere).Ease(Ease::OutBounce).Play();
  Transform().MoveTo(home, 0.1f).Delay(kThere).Play();
  StartRoutine(StuckHaptics());
}

Routine GridItem::StuckHaptics() {
  Haptics::HapticMedium();
  co_await Seconds(0.2f);
  Haptics::HapticMedium();
}

}  // namespace quillmoor
