#include "game/core/web/AssetHosts.h"

#include "engine/content/ContentCheck.h"
#include "game/core/AssetAddressUtils.h"

namespace quillmoor {

namespace {
constexpr const char* kAddress = "asset-hosts";
[[maybe_unused]] const bool isFileKnown = engine::ContentCheck::AddJson<AssetHosts>(kAddress);
}  // namespace

const AssetHosts& AssetHosts::Known() {
  static const auto hosts = AssetAddressUtils::LoadAssetSync<AssetHosts>(kAddress);
  static const AssetHosts none;
  return hosts ? *hosts : none;
}

}  // namespace quillmoor
