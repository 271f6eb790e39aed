#include "game/liveoffers/ZephroLiveSettings.h"

#include "engine/content/Catalogue.h"
#include "engine/content/ContentCheck.h"
#include "game/core/AssetAddressUtils.h"

namespace zephro {

using engine::Catalogue;

namespace {

constexpr const char* kAddress = "liveoffers/ZephroLiveSettings";
[[maybe_unused]] const bool isFileKnown = engine::ContentCheck::AddJson<ZephroLiveSettings>(kAddress);

std::string Text(std::string_view address) {
  const auto file = Catalogue::Find(address);
  return file ? Catalogue::ReadText(*file) : "";
}

}  // namespace

ZephroLiveSettings ZephroLiveSettings::Load() {
  const auto settings = quillmoor::AssetAddressUtils::LoadAssetSync<ZephroLiveSettings>(kAddress);
  return settings ? *settings : ZephroLiveSettings();
}

std::string ZephroLiveSettings::Choose(const std::vector<std::string>& hosts, int kind) {
  const auto index = static_cast<size_t>(kind);
  return index < hosts.size() && !hosts[index].empty() ? hosts[index] : kLocalHost;
}

std::string ZephroLiveSettings::OffersConfig() {
  return Text("liveoffers/offers");
}
std::string ZephroLiveSettings::ShopConfig() {
  return Text("liveoffers/shop");
}

}  // namespace zephro
