#include "game/shop/offerkit/OfferRequester.h"

#include "game/shop/offerkit/OfferManager.h"

namespace quillmoor {

using namespace engine;

COMPONENT(OfferRequester, Component, destroyIfEmpty, _isFindOfferOnStart, type, requiredTags, requireTags)

bool OfferRequester::CanRequest() const {
  return OfferManager::Exists() && !(requireTags && requiredTags.empty());
}

void OfferRequester::Start() {
  if (!CanRequest()) {
    if (destroyIfEmpty) Destroy(Owner());
  } else if (_isFindOfferOnStart) {
    TryShowOffer();
  }
}

bool OfferRequester::TryShowOffer() {
  if (!_currentOffer && CanRequest())
    _currentOffer = OfferManager::Instance()->ShowOffer(type, Owner(), requiredTags);
  return static_cast<bool>(_currentOffer);
}

}  // namespace quillmoor
