#include "game/data/config/shop/TimedEOLOfferRemoteConfig.h"

namespace quillmoor {

void TimedEOLOfferRemoteConfig::Init() {
  startingDate = engine::DateTime::Read(startDate, "dd/MM/yyyy").value_or(engine::DateTime());
  endingDate = engine::DateTime::Read(endDate, "dd/MM/yyyy").value_or(engine::DateTime());
}

}  // namespace quillmoor
