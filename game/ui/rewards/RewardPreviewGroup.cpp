#include "game/ui/rewards/RewardPreviewGroup.h"

#include "engine/content/Template.h"
#include "game/ui/rewards/RewardPreview.h"

namespace quillmoor {

using namespace engine;

COMPONENT(RewardPreviewGroup, Component, _preview)

void RewardPreviewGroup::SetRewards(const std::vector<Reward>& rewards) {
  while (rewardPreviews.size() < rewards.size()) {
    rewardPreviews.push_back(Template::Load(_preview)->Show(Owner()).FindBelow<RewardPreview>());
  }
  for (size_t i = 0; i < rewardPreviews.size(); ++i) {
    rewardPreviews[i]->Owner().SetActive(i < rewards.size());
    if (i < rewards.size()) rewardPreviews[i]->Set(rewards[i]);
  }
}

Ref<RewardPreview> RewardPreviewGroup::GetRewardPreview(int index) const {
  const auto place = static_cast<size_t>(index);
  return index >= 0 && place < rewardPreviews.size() ? rewardPreviews[place] : Ref<RewardPreview>();
}

Ref<RewardPreview> RewardPreviewGroup::GetPreviewForReward(const Reward& reward) const {
  for (const Ref<RewardPreview>& preview : rewardPreviews) {
    if (preview->Owner().IsActive() && preview->IsOf(reward)) return preview;
  }
  return {};
}

}  // namespace quillmoor
