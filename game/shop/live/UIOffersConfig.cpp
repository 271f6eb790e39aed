#include "game/shop/live/UIOffersConfig.h"

#include <algorithm>

#include "engine/Log.h"
#include "engine/Names.h"
#include "engine/content/ContentCheck.h"
#include "game/core/AssetAddressUtils.h"

namespace quillmoor {

using namespace engine;

namespace {

constexpr const char* kAddress = "liveoffers/UIOffersConfig";
[[maybe_unused]] const bool isFileKnown = ContentCheck::AddJson<UIOffersConfig>(kAddress);

std::string Find(const UIOffersConfig::SpriteDictionary& pictures, std::string_view id) {
  using Entry = UIOffersConfig::SpriteEntry;
  const auto own =
      std::ranges::find_if(pictures, [id](const Entry& entry) { return IsSameName(entry.id, id); });
  if (own != pictures.end() && !own->sprite.empty()) return own->sprite;
  const auto usual = std::ranges::find(pictures, "default", &Entry::id);
  if (usual != pictures.end()) return usual->sprite;
  Log::Error(Format("UIOffersConfig has neither an image \"{}\" nor a \"default\".", id));
  return {};
}

}  // namespace

const UIOffersConfig& UIOffersConfig::Load() {
  static const auto config = AssetAddressUtils::LoadAssetSync<UIOffersConfig>(kAddress);
  static const UIOffersConfig none;
  return config ? *config : none;
}

std::string UIOffersConfig::GetItemImageById(std::string_view id) {
  return Find(Load().items, id);
}
std::string UIOffersConfig::GetPopupImageById(std::string_view id) {
  return Find(Load().popups, id);
}
std::string UIOffersConfig::GetBadgeIconById(std::string_view id) {
  return Find(Load().badges, id);
}

}  // namespace quillmoor
