#include "game/gifts/GiftWell.h"

#include "engine/ui/Box.h"
#include "game/ui/collect/CollectUI.h"
#include "game/ui/controls/StatusBarCoins.h"
#include "game/ui/rewards/CollectSlots.h"
#include "game/ui/rewards/RewardPanel.h"

namespace quillmoor {

using namespace engine;

COMPONENT(GiftWell, Component, _places)

void GiftWell::Show(std::vector<Reward> rewards) {
  _rewards = std::move(rewards);
  _icons.clear();
  if (_rewards.empty()) return;
  // The places have only just come, and the texts around them decide where they stand.
  if (const Ref<Box> box = Owner().Find<Box>()) box->LayOutNow();
  const size_t group = std::min(_rewards.size(), _places.size()) - 1;
  for (size_t i = 0; i < _rewards.size(); ++i) {
    const Ref<SceneObject> slot = _places[group]->At(static_cast<int>(i));
    Icon icon;
    // A container has no icon that could fly.
    if (slot && !_rewards[i].type->supportsChildren()) {
      icon = RewardPanel::Instance()->CreateRewardParticleAtGivenSlot(_rewards[i], slot,
                                                                      slot->Transform().Position());
      if (!icon) Log::Error("Failed to create reward particle");
    }
    _icons.push_back(icon);
  }
}

void GiftWell::Launch() {
  const std::vector<Reward> rewards = std::exchange(_rewards, {});
  const std::vector<Icon> icons = std::exchange(_icons, {});
  for (size_t i = 0; i < rewards.size(); ++i) Launch(icons[i], rewards[i]);
}

void GiftWell::Launch(Icon icon, const Reward& reward) {
  const Reward paid = RewardPanel::CreateRewardClone(reward);
  if (!icon) return RewardPanel::TriggerUpdateForReward(paid);
  if (!paid.type || paid.type->resource != RewardType::Resource::Coin) return icon->ContinueCollecting();
  StatusBarCoins::FlyIn(paid.amount, icon->Transform().Position());
  Destroy(icon->Owner());
}

}  // namespace quillmoor
