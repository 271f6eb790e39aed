#include "game/shop/lost/TimedOfferLevelListener.h"

#include "game/shop/lost/TimedEOLOfferManager.h"

namespace quillmoor {

COMPONENT(TimedOfferLevelListener, LevelListener)

void TimedOfferLevelListener::OnLost(const LevelFacts& level) {
  TimedEOLOfferManager::ReportLoss(level.mode);
}

}  // namespace quillmoor
