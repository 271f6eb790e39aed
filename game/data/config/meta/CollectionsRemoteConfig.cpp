#include "game/data/config/meta/CollectionsRemoteConfig.h"

#include <bit>

#include "engine/Log.h"
#include "game/core/ArrayWrapper.h"

namespace quillmoor {

namespace {

using Packs = ArrayWrapper<CardPackData>;

/// What a card may be, from the most common rarity on.
constexpr CardRarity kAny{31}, kUncommonOrBetter{30}, kRareOrBetter{28}, kEpicOrBetter{24};

}  // namespace

std::string CollectionsRemoteConfig::DefaultPacks() {
  return Packs::SerializeArray({
      {CardPackSize::Small, {kAny, kAny}},
      {CardPackSize::Medium, {kAny, kAny, kUncommonOrBetter}},
      {CardPackSize::Large, {kAny, kAny, kAny, kRareOrBetter}},
      {CardPackSize::ExtraLarge, {kAny, kAny, kAny, kAny, kRareOrBetter, kRareOrBetter}, false, true},
      {CardPackSize::Wow,
       {kAny, kAny, kAny, kAny, kAny, kAny, kRareOrBetter, kRareOrBetter, kEpicOrBetter, kEpicOrBetter},
       true,
       true},
  });
}

void CollectionsRemoteConfig::SetupConfig() {
  auto packs = Packs::DeserializeArray(cardPackDataJson);
  if (!packs || packs->empty()) {
    engine::Log::Error("[CollectionsRemoteConfig] The card packs cannot be read; the game's own are used.");
    packs = Packs::DeserializeArray(DefaultPacks());
  }
  cardPackDataDict.clear();
  for (const CardPackData& pack : *packs) cardPackDataDict.insert_or_assign(pack.size, pack);
}

int CollectionsRemoteConfig::GetPackSizeWeight(CardPackSize packSize) const {
  const auto bits = static_cast<unsigned>(packSize);
  const auto place = static_cast<size_t>(std::countr_zero(bits));
  const bool isSize = std::has_single_bit(bits) && packSize <= CardPackSize::Wow;
  return isSize && place < cardPackSizesWeights.size() ? cardPackSizesWeights[place] : 0;
}

}  // namespace quillmoor
