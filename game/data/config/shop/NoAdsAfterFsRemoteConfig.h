#pragma once

#include "engine/Fields.h"

namespace quillmoor {

/// The offer to remove all ads, which appears after an interstitial.
class NoAdsAfterFsRemoteConfig {
 public:
  bool isEnabled = false;
  bool isDirectPurchaseA = true;  // "Remove ads" starts the purchase
  bool isOfferBundleB = false;    // "Remove ads" opens `NoAdsOfferPopup`
  int repeatAmount = 10;
  int skipShowingFor = 0;  // ads between two offers
  FIELDS(isEnabled, isDirectPurchaseA, isOfferBundleB, repeatAmount, skipShowingFor)
};

}  // namespace quillmoor
