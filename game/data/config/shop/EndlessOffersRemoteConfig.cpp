#include "game/data/config/shop/EndlessOffersRemoteConfig.h"

namespace quillmoor {

void EndlessOffersRemoteConfig::Init() {
  startingDate = engine::DateTime::Read(startDate, "dd/MM/yyyy").value_or(engine::DateTime());
  endingDate = engine::DateTime::Read(endDate, "dd/MM/yyyy").value_or(engine::DateTime());
}

}  // namespace quillmoor
