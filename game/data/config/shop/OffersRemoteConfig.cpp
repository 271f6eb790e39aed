#include "game/data/config/shop/OffersRemoteConfig.h"

namespace quillmoor {

bool OffersRemoteConfig::IsAvailable(std::string_view offerRemoteConfigName) const {
  const auto [type, value] = Fields().Find(const_cast<OffersRemoteConfig*>(this), offerRemoteConfigName);
  return !type || type->kind != engine::ValueKind::Bool || *static_cast<const bool*>(value);
}

}  // namespace quillmoor
