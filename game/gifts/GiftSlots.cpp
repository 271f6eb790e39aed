#include "game/gifts/GiftSlots.h"

#include "engine/content/Template.h"
#include "engine/ui/Box.h"
#include "game/core/localization/Localization.h"
#include "game/meta/wheel/SpinManager.h"
#include "game/ui/collect/CollectUI.h"
#include "game/ui/controls/StatusBarCoins.h"
#include "game/ui/rewards/CollectSlots.h"
#include "game/ui/rewards/RewardPanel.h"
#include "game/ui/rewards/RewardPreview.h"

namespace quillmoor {

using namespace engine;

COMPONENT(GiftSlots, Component, _places)

void GiftSlots::Show(std::vector<Reward> rewards) {
  _rewards = std::move(rewards);
  _icons.clear();
  if (_rewards.empty()) return;
  // The slots were only just created: lay out the window now, because the icons need the slots' positions.
  if (const Ref<Box> box = Owner().Find<Box>()) box->LayOutNow();
  const size_t group = std::min(_rewards.size(), _places.size()) - 1;
  for (size_t i = 0; i < _rewards.size(); ++i) {
    const Ref<SceneObject> slot = _places[group]->At(static_cast<int>(i));
    Icon icon;
    if (slot && _rewards[i].type->supportsChildren()) {
      SceneObject& container = Template::Load("ui/reward-preview")->Show(slot);
      container.FindBelow<RewardPreview>()->SetUnchanged(_rewards[i]);
      _containers.emplace_back(container);
    } else if (slot) {
      icon = RewardPanel::Instance()->CreateRewardParticleAtGivenSlot(_rewards[i], slot,
                                                                      slot->Transform().Position());
      if (!icon) Log::Error("Failed to create reward particle");
    }
    _icons.push_back(icon);
  }
}

void GiftSlots::OnDestroy() {
  for (const Icon& icon : _icons) {
    if (icon) Destroy(icon->Owner());
  }
}

void GiftSlots::Launch() {
  const std::vector<Reward> rewards = std::exchange(_rewards, {});
  const std::vector<Icon> icons = std::exchange(_icons, {});
  for (const Ref<SceneObject>& container : std::exchange(_containers, {})) {
    if (container) Destroy(container);
  }
  for (size_t i = 0; i < rewards.size(); ++i) Launch(icons[i], rewards[i]);
}

void GiftSlots::Grant(const Reward& reward, PlacementType placement) {
  RewardPanel& panel = *RewardPanel::Instance();
  if (reward.type->resource != RewardType::Resource::Spin)
    return panel.ApplyRewardWithAnalytics(reward, placement);
  panel.PreparePopup(Localization::GetTranslation("RewardsWheel.Title"), "", reward, placement);
}

Action<> GiftSlots::AfterWheels(Action<> next) {
  const Ref<RewardPanel> panel = RewardPanel::Instance();
  if (!panel->Wheel()->hasPendingSpins()) return next;
  return {*panel, [panel, next] {
            panel->onDismiss.Add(next);
            panel->ShowPopup(true);
          }};
}

void GiftSlots::Launch(Icon icon, const Reward& reward) {
  const Reward paid = RewardPanel::CreateRewardClone(reward);
  if (!icon) return RewardPanel::TriggerUpdateForReward(paid);
  if (!paid.type || paid.type->resource != RewardType::Resource::Coin) return icon->ContinueCollecting();
  StatusBarCoins::FlyIn(paid.amount, icon->Transform().Position());
  Destroy(icon->Owner());
}

}  // namespace quillmoor
