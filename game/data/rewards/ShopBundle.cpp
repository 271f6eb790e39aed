#include "game/data/rewards/ShopBundle.h"

#include <algorithm>
#include <cmath>
#include <cstdint>

#include "engine/Arithmetic.h"
#include "game/data/rewards/RewardKinds.h"

namespace quillmoor {

namespace {

using Resource = RewardType::Resource;

constexpr float kMinutesInHour = 60;

struct Place {
  Resource resource;
  int ShopBundle::*amount;
};
constexpr Place kPlaces[] = {{Resource::Coin, &ShopBundle::coinsAmt},
                             {Resource::Shuffle, &ShopBundle::shufflesAmt},
                             {Resource::Undo, &ShopBundle::undosAmt},
                             {Resource::ExtraSpace, &ShopBundle::extraSpaceAmt},
                             {Resource::Magnet, &ShopBundle::magnetAmt},
                             {Resource::UnlimitedShuffle, &ShopBundle::unlimitedShuffleAmt},
                             {Resource::UnlimitedUndo, &ShopBundle::unlimitedUndoAmt},
                             {Resource::UnlimitedExtraSpace, &ShopBundle::unlimitedExtraSpaceAmt},
                             {Resource::UnlimitedMagnet, &ShopBundle::unlimitedMagnetAmt},
                             {Resource::Pickaxe, &ShopBundle::pickaxesAmt},
                             {Resource::Pastry_Token, &ShopBundle::coopTokensAmt},
                             {Resource::Trophy, &ShopBundle::trophiesAmt},
                             {Resource::DioramaBlockAmmo, &ShopBundle::blocksAmt}};

}  // namespace

bool ShopBundle::IsEmpty() const {
  return Contents().empty() && !offerNoAds && !rarivEzor;
}

void ShopBundle::Add(Resource resource, int amount) {
  if (amount < 1) return;
  if (resource == Resource::NoAds) {
    offerNoAds = true;
    return;
  }
  if (resource == Resource::UnlimitedLives) {
    unlimitedLivesAmt += static_cast<float>(amount) / kMinutesInHour;
    return;
  }
  const auto place = std::ranges::find(kPlaces, resource, &Place::resource);
  if (place != std::end(kPlaces)) {
    this->*place->amount = engine::SaturatingAdd(this->*place->amount, amount);
    return;
  }
  const RewardKind& kind = RewardKinds::Of(resource);
  if (!kind.grant || !*kind.definition)
    return engine::Log::Error(engine::Format("The reward {} cannot be sold.", engine::NameOf(resource)));
  const auto same = std::ranges::find(others, resource, &SerializableReward::resource);
  if (same == others.end()) return others.push_back({resource, amount});
  same->amount = engine::SaturatingAdd(same->amount, amount);
}

int ShopBundle::AmountOf(Resource resource) const {
  const std::vector<SerializableReward> contents = Contents();
  const auto found = std::ranges::find(contents, resource, &SerializableReward::resource);
  return found == contents.end() ? 0 : found->amount;
}

std::vector<SerializableReward> ShopBundle::Contents() const {
  std::vector<SerializableReward> contents;
  const auto add = [&contents](Resource resource, int amount) {
    if (amount > 0) contents.push_back({resource, amount});
  };
  for (const auto& [resource, amount] : kPlaces) add(resource, this->*amount);
  add(Resource::UnlimitedLives, static_cast<int>(std::lround(unlimitedLivesAmt * kMinutesInHour)));
  for (const auto& [resource, amount] : others) add(resource, amount);
  return contents;
}

}  // namespace quillmoor
