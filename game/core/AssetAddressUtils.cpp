#include "game/core/AssetAddressUtils.h"

#include <algorithm>

#include "engine/content/Catalogue.h"
#include "engine/content/Template.h"

namespace quillmoor {

using namespace engine;

bool AssetAddressUtils::IDExists(std::string_view id) {
  return !id.empty() && (Catalogue::Has(id) || !Catalogue::WithLabel(id).empty());
}

bool AssetAddressUtils::IsAsset(std::string_view address) {
  if (!address.empty() && Catalogue::Has(address)) return true;
  Log::Error(Format("Could not instantiate addressable: {}", address));
  return false;
}

JsonValue AssetAddressUtils::ReadJson(std::string_view address) {
  const auto file = Catalogue::Find(address);
  JsonError error;
  auto json = JsonValue::Read(file ? Catalogue::ReadText(*file) : "", &error);
  if (!json) Log::Error(Format("Could not instantiate addressable: {}\n{}", address, error.Text()));
  return json.value_or(JsonValue());
}

Ref<SceneObject> AssetAddressUtils::InstantiateSync(std::string_view assetPath, Ref<SceneObject> parent) {
  if (!IsAsset(assetPath)) return {};
  return Template::Load(assetPath)->Show(parent);
}

std::vector<std::string> AssetAddressUtils::GetAllAddressesFromLabel(const std::vector<std::string>& labels,
                                                                     MergeMode mode) {
  std::vector<std::string> addresses;
  for (size_t i = 0; i < labels.size(); ++i) {
    const std::vector<std::string> labelled = Catalogue::WithLabel(labels[i]);
    const auto isAmong = [](const std::vector<std::string>& list) {
      return [&list](const std::string& address) { return std::ranges::find(list, address) != list.end(); };
    };
    if (i == 0) {
      addresses = labelled;
    } else if (mode == MergeMode::Intersection) {
      std::erase_if(addresses, std::not_fn(isAmong(labelled)));
    } else if (mode == MergeMode::Union || addresses.empty()) {
      std::ranges::copy_if(labelled, std::back_inserter(addresses), std::not_fn(isAmong(addresses)));
    }
  }
  return addresses;
}

}  // namespace quillmoor
