#include "game/gifts/ServerGiftPopup.h"

#include "game/data/PlayerProfile.h"
#include "game/gifts/PaidGifts.h"
#include "game/ui/rewards/RewardPanel.h"
#include "server/Gifts.pb.h"

namespace quillmoor {

using namespace engine;
namespace api = oakmere::api;

COMPONENT(ServerGiftPopup, GiftPopup)

PopupParameters ServerGiftPopup::WaitingGifts() {
  PopupParameters parameters;
  const auto& gifts = PlayerProfile::Instance().gifts;
  if (gifts) parameters.Set(PARAM_DATA, std::shared_ptr<api::GiftsData>(gifts, gifts->mutable_data()));
  return parameters;
}

void ServerGiftPopup::TryShow(const PopupParameters& parameters) {
  std::shared_ptr<api::GiftsData> data;
  GetParam(data, parameters, PARAM_DATA);
  GetParam(onClose, parameters, PARAM_ON_CLOSE);
  while (data && !data->gifts().empty()) {
    gift = std::make_shared<api::Gift>(data->gifts(0));
    data->mutable_gifts()->DeleteSubrange(0, 1);
    Rewards inside = CreateReward(*gift);
    // What nobody here knows stays with the server until a newer version of the game asks.
    if (!inside.empty() || gift->items().empty()) return LoadGift(gift->message(), std::move(inside));
  }
  std::exchange(onClose, nullptr)();
  Destroy(Ref<SceneObject>(Owner()));
}

/// What has been paid of it by a version that did not know the rest is left out.
GiftPopup::Rewards ServerGiftPopup::CreateReward(const api::Gift& given) {
  Rewards rewards;
  _items.clear();
  _isWhole = true;
  for (const auto& [name, amount] : given.items()) {
    if (PaidGifts::Has(PaidGifts::PartOf(given.id(), name))) continue;
    const auto resource = FromName<RewardType::Resource>(name);
    if (!resource || NameOf(*resource) != name) {
      Log::Error("[Server Gift Popup] Couldn't parse server data to Resource. Invalid reward type: " + name);
      _isWhole = false;
      continue;
    }
    const auto reward = RewardPanel::CreateRewardByResource(*resource, amount, 3);
    if (reward && !reward->empty()) {
      rewards.push_back(*reward);
      _items.push_back(name);
    } else {
      Log::Error(Format("[Server Gift Popup] Couldn't create reward for {0}", name));
    }
  }
  return rewards;
}

void ServerGiftPopup::Grant(const Rewards& claimed) {
  if (_isWhole) return PaidGifts::Pay(gift->id(), [&] { GiftPopup::Grant(claimed); });
  for (size_t i = 0; i < claimed.size(); ++i)
    PaidGifts::Pay(PaidGifts::PartOf(gift->id(), _items[i]), [&] { GiftPopup::Grant({claimed[i]}); });
}

void ServerGiftPopup::OnClaim() {
  if (!gift) return;
  GiftPopup::OnClaim();
  const std::string id = std::exchange(gift, nullptr)->id();
  if (_isWhole) PaidGifts::Confirm(id).Forget();
}

}  // namespace quillmoor
