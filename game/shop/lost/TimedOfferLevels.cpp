#include "game/shop/lost/TimedOfferLevels.h"

#include "game/shop/lost/TimedEOLOfferManager.h"

namespace quillmoor {

COMPONENT(TimedOfferLevels, LevelListener)

void TimedOfferLevels::OnLost(const LevelFacts& level) {
  TimedEOLOfferManager::ReportLoss(level.mode);
}

}  // namespace quillmoor
