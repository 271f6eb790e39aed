#pragma once

#include "game/shop/offerkit/Offer.h"

namespace quillmoor {

/// A place in a screen where an offer may stand, one at a time.
class OfferRequester : public engine::Component {
  WIRED
 public:
  /// Asks for one unless there is one. True when one stands here.
  bool TryShowOffer();
  engine::Ref<Offer> currentOffer() const { return _currentOffer; }

  std::vector<std::string> requiredTags;

 protected:
  void Start() override;

 private:
  bool MayAsk() const;

  bool destroyIfEmpty = false;
  bool _isFindOfferOnStart = true;
  Offer::Type type = Offer::Type::Insert;
  bool requireTags = false;  // without any, nothing fits
  engine::Ref<Offer> _currentOffer{engine::Optional};
};

}  // namespace quillmoor
