#include "game/gifts/GiftPopup.h"

#include "engine/ui/Box.h"
#include "engine/ui/Label.h"
#include "game/core/localization/Localization.h"
#include "game/data/BaseDataStorage.h"
#include "game/ui/collect/CollectEffects.h"
#include "game/ui/collect/CollectGroupUI.h"
#include "game/ui/collect/CollectUI.h"
#include "game/ui/controls/StatusBarCoins.h"
#include "game/ui/rewards/CollectSlots.h"
#include "game/ui/rewards/RewardPanel.h"

namespace quillmoor {

using namespace engine;

COMPONENT(GiftPopup, GenericPopup, placementType, intermediateCollectPositions)

PopupParameters GiftPopup::CreateParameters(const std::string& header, const std::string& message,
                                            Action<> action, Rewards rewards) {
  PopupParameters parameters;
  parameters.Set(PARAM_HEADER, header)
      .Set(PARAM_MESSAGE, message)
      .Set(PARAM_ACTION, std::move(action))
      .Set(PARAM_REWARDS, std::make_shared<const Rewards>(std::move(rewards)));
  return parameters;
}

void GiftPopup::Show(const PopupParameters& parameters) {
  std::string header, message;
  Action<> action;
  std::shared_ptr<const Rewards> given;
  GetParam(header, parameters, PARAM_HEADER);
  GetParam(message, parameters, PARAM_MESSAGE);
  GetParam(action, parameters, PARAM_ACTION);
  GetParam(given, parameters, PARAM_REWARDS);
  GetParam(onClose, parameters, PARAM_ON_CLOSE);
  LoadGift(header, message, std::move(action), given ? *given : Rewards());
}

void GiftPopup::LoadGift(const std::string& header, const std::string& message, Rewards newRewards) {
  LoadGift(header, message, Action<>(), std::move(newRewards));
}

void GiftPopup::LoadGift(const std::string& header, const std::string& message, Action<> onFinished,
                         Rewards newRewards) {
  if (Localization::KeyExist(header)) _header = header;
  LoadGift(message, std::move(onFinished), std::move(newRewards));
}

void GiftPopup::LoadGift(const std::string& message, Rewards newRewards) {
  LoadGift(message, Action<>(), std::move(newRewards));
}

void GiftPopup::LoadGift(const std::string& message, Action<> onFinished, Rewards newRewards) {
  rewards = std::move(newRewards);
  LoadGift(message, std::move(onFinished));
}

void GiftPopup::LoadGift(const std::string& message, Action<> onFinished) {
  onClaimFinished = std::move(onFinished);
  const std::string key = message.empty() ? "Gifting.Message" : message;
  Show(Localization::GetTranslation(_header),
       Localization::KeyExist(key) ? Localization::GetTranslation(key) : message,
       {*this, &GiftPopup::OnClaim});
  CreateParticlesAtSlot();
}

void GiftPopup::CreateParticlesAtSlot() {
  collectEffects.clear();
  if (rewards.empty()) return Log::Error("No rewards set for the gift");
  if (intermediateCollectPositions.empty()) return Log::Error("No collect positions set for the rewards");
  // The places have only just come, and the message decides where they stand.
  if (const Ref<Box> box = Owner().Find<Box>()) box->LayOutNow();
  const size_t group = std::min(rewards.size(), intermediateCollectPositions.size()) - 1;
  for (size_t i = 0; i < rewards.size(); ++i) {
    const Ref<SceneObject> slot = intermediateCollectPositions[group]->At(static_cast<int>(i));
    Icon icon;
    if (slot) {
      icon = RewardPanel::Instance()->CreateRewardParticleAtGivenSlot(rewards[i], slot,
                                                                      slot->Transform().Position());
      if (!icon) Log::Error("Failed to create reward particle");
    }
    collectEffects.push_back(icon);
  }
}

void GiftPopup::OnClaim() {
  if (rewards.empty()) return;
  const Rewards claimed = std::exchange(rewards, {});
  const std::vector<Icon> icons = std::exchange(collectEffects, {});
  Grant(claimed);
  BaseDataStorage::WriteQueuedAtOnce();
  for (size_t i = 0; i < claimed.size(); ++i) Launch(i < icons.size() ? icons[i] : Icon(), claimed[i]);
}

void GiftPopup::Grant(const Rewards& claimed) {
  for (const Reward& reward : claimed) {
    RewardPanel::Instance()->ApplyRewardWithAnalytics(reward, placementType);
    onClaimFinished();
  }
}

void GiftPopup::Launch(Icon icon, const Reward& reward) {
  const Reward paid = RewardPanel::CreateRewardClone(reward);
  if (!icon) return RewardPanel::TriggerUpdateForReward(paid);
  if (!paid.type || paid.type->resource != RewardType::Resource::Coin) return icon->ContinueCollecting();
  StatusBarCoins::FlyIn(paid.amount, icon->Transform().Position());
  Destroy(icon->Owner());
}

}  // namespace quillmoor
