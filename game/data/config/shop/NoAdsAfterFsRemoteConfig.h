#pragma once

#include "engine/Fields.h"

namespace quillmoor {

/// The offer to remove all ads, after an ad.
class NoAdsAfterFsRemoteConfig {
 public:
  bool isEnabled = false;
  bool isDirectPurchaseA = true;  // one tap buys
  bool isOfferBundleB = false;    // one tap shows the bundle
  int repeatAmount = 10;
  int skipShowingFor = 0;  // ads between two offers
  FIELDS(isEnabled, isDirectPurchaseA, isOfferBundleB, repeatAmount, skipShowingFor)
};

}  // namespace quillmoor
