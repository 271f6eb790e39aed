#include "game/data/records/TutorialData.h"

#include <algorithm>

#include "engine/Log.h"

namespace quillmoor {

void TutorialData::MergeWithOther(const BaseData& other) {
  const auto* copy = dynamic_cast<const TutorialData*>(&other);
  if (!copy) return engine::Log::Error("Failed to cast other");
  const auto takeLarger = [this, copy](auto... fields) {
    ((this->*fields = std::max(this->*fields, copy->*fields)), ...);
  };
  const auto takeEither = [this, copy](auto... fields) { ((this->*fields |= copy->*fields), ...); };
  using T = TutorialData;
  takeLarger(&T::dailyBonusStep, &T::partnerEventStep, &T::seasonPassStep, &T::collections1FTUEStep,
             &T::collections2FTUEStep, &T::treasureIslandStep, &T::lastSeenRvMeter);
  takeEither(&T::dailyBonusIsComplete, &T::isPartnerEventComplete, &T::seasonPassIsComplete,
             &T::collections1FTUEIsComplete, &T::collections2FTUEIsComplete, &T::treasureIslandIsComplete,
             &T::hatsShown, &T::initialRetriesAwarded, &T::rvMeterPopupShown, &T::magicWandTutorialSeen,
             &T::unlimitedBoostersSeen);
  newExtraSpaceBoosterEnabled &= copy->newExtraSpaceBoosterEnabled;
  magicWandv3Updated &= copy->magicWandv3Updated;
}

}  // namespace quillmoor
