#pragma once

#include <string>

#include "engine/Fields.h"

namespace quillmoor {

/// Offers that can be switched off. Each offer names its switch here.
class OffersRemoteConfig {
 public:
  bool noAdsBundle = false;
  bool noAdsBundleEGP = false;
  bool unlimitedLivesEGP = false;
  bool dioramaComplete = false;
  bool hardLevel = true;
  FIELDS(noAdsBundle, noAdsBundleEGP, unlimitedLivesEGP, dioramaComplete, hardLevel)

  /// Whether an offer's switch is on. An offer without a switch is always there.
  bool IsAvailable(std::string_view offerRemoteConfigName) const;
};

}  // namespace quillmoor
