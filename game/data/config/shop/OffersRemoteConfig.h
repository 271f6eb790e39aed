#pragma once

#include <string>

#include "engine/Fields.h"

namespace quillmoor {

/// Switches for offers. An offer refers to its switch by the field's name.
class OffersRemoteConfig {
 public:
  bool noAdsBundle = false;
  bool noAdsBundleEGP = false;
  bool unlimitedLivesEGP = false;
  bool dioramaComplete = false;
  bool hardLevel = true;
  FIELDS(noAdsBundle, noAdsBundleEGP, unlimitedLivesEGP, dioramaComplete, hardLevel)

  /// Returns the value of the switch with this name; true if there is none.
  bool IsAvailable(std::string_view offerRemoteConfigName) const;
};

}  // namespace quillmoor
