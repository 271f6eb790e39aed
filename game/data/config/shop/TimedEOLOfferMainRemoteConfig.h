#pragma once

#include "engine/Fields.h"

namespace quillmoor {

/// Offers that stand for a minute after a lost level, as a whole.
class TimedEOLOfferMainRemoteConfig {
 public:
  bool isEnabled = false;
  int minLevel = 0;
  bool isShowHardLevelOfferInSlider = false;
  bool isShowRarivEzorOfferInSlider = false;
  bool isShowInBusCalendar = false;
  bool isShowInAllStarArena = false;
  FIELDS(isEnabled, minLevel, isShowHardLevelOfferInSlider, isShowRarivEzorOfferInSlider, isShowInBusCalendar,
         isShowInAllStarArena)
};

}  // namespace quillmoor
