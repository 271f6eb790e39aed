#include "game/collections/season/UISeasonPassTimer.h"

#include "engine/ui/Label.h"
#include "game/collections/SeasonPassManager.h"
#include "game/core/text/StringUtils.h"

namespace quillmoor {

using namespace engine;

COMPONENT(UISeasonPassTimer, Component)

Routine UISeasonPassTimer::CountDown() {
  while (true) {
    if (SeasonPassManager::available()) {
      Owner().Find<Label>()->SetText(StringUtils::FormatTimeSpan(
          SeasonPassManager::TimeLeft(), StringUtils::TimeFormat::TwoLargestDenominations));
    }
    co_await Seconds(1);
  }
}

}  // namespace quillmoor
