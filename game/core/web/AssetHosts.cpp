#include "game/core/web/AssetHosts.h"

#include "game/core/AssetAddressUtils.h"

namespace quillmoor {

const AssetHosts& AssetHosts::Known() {
  static const auto hosts = AssetAddressUtils::LoadAssetSync<AssetHosts>("asset-hosts");
  static const AssetHosts none;
  return hosts ? *hosts : none;
}

}  // namespace quillmoor
