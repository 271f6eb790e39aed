#include "game/gifts/GiftContents.h"

#include "engine/EnumNames.h"
#include "game/data/GrantedGifts.h"
#include "game/data/rewards/RewardType.h"
#include "game/ui/rewards/RewardPanel.h"

namespace quillmoor {

using namespace engine;

GiftContents::GiftContents(const std::string& logPrefix, std::string giftId,
                           const std::map<std::string, int>& items)
    : _giftId(std::move(giftId)) {
  for (const auto& [name, amount] : items) {
    const std::string id = GrantedGifts::PartOf(_giftId, name);
    if (GrantedGifts::Has(id)) continue;
    const auto resource = FromName<RewardType::Resource>(name);
    if (!resource || NameOf(*resource) != name) {
      Log::Error(logPrefix + " Couldn't parse server data to Resource. Invalid reward type: " + name);
      _isWhole = false;
      continue;
    }
    const auto reward =
        amount > 0 ? RewardPanel::CreateRewardByResource(*resource, amount) : std::optional<Reward>();
    if (reward && !reward->empty()) {
      _parts.push_back({id, *reward});
    } else {
      Log::Error(Format("{} Couldn't create reward for {}", logPrefix, name));
    }
  }
}

std::vector<Reward> GiftContents::Rewards() const {
  std::vector<Reward> rewards;
  for (const Part& part : _parts) rewards.push_back(part.reward);
  return rewards;
}

void GiftContents::Grant(const std::function<void(const Reward& reward)>& pay) const {
  if (!_isWhole) {
    for (const Part& part : _parts) GrantedGifts::Grant(part.id, [&] { pay(part.reward); });
    return;
  }
  GrantedGifts::Grant(_giftId, [&] {
    for (const Part& part : _parts) pay(part.reward);
  });
}

}  // namespace quillmoor
