#include "game/collections/season/UISeasonPassTimer.h"

#include "game/collections/SeasonPassManager.h"

namespace quillmoor {

COMPONENT(UISeasonPassTimer, CountdownLabel)

void UISeasonPassTimer::OnEnable() {
  if (SeasonPassManager::available()) Count(&SeasonPassManager::TimeLeft);
}

}  // namespace quillmoor
