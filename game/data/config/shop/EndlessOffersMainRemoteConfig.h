#pragma once

#include <string>

#include "engine/Fields.h"

namespace quillmoor {

enum class EndlessOfferPanelType : int { Vertical, Snake };

/// Offers whose next step opens with the last one, as a whole.
class EndlessOffersMainRemoteConfig {
 public:
  bool enabled = true;
  EndlessOfferPanelType type = EndlessOfferPanelType::Snake;
  int minLevel = 21;
  std::string forceOffer;  // the id of one that runs whatever the date
  FIELDS(enabled, type, minLevel, forceOffer)
};

}  // namespace quillmoor
