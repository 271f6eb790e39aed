#include "game/ui/rewards/RewardPreviewGroup.h"

#include "engine/content/Template.h"
#include "game/ui/rewards/RewardPreview.h"

namespace quillmoor {

using namespace engine;

COMPONENT(RewardPreviewGroup, Component, _preview)

void RewardPreviewGroup::SetRewards(const std::vector<Reward>& rewards) {
  while (_rewardPreviews.size() < rewards.size()) {
    _rewardPreviews.push_back(Template::Load(_preview)->Show(Owner()).FindBelow<RewardPreview>());
  }
  for (size_t i = 0; i < _rewardPreviews.size(); ++i) {
    _rewardPreviews[i]->Owner().SetActive(i < rewards.size());
    if (i < rewards.size()) _rewardPreviews[i]->Set(rewards[i]);
  }
}

Ref<RewardPreview> RewardPreviewGroup::GetRewardPreview(int index) const {
  const auto place = static_cast<size_t>(index);
  return index >= 0 && place < _rewardPreviews.size() ? _rewardPreviews[place] : Ref<RewardPreview>();
}

Ref<RewardPreview> RewardPreviewGroup::GetPreviewForReward(const Reward& reward) const {
  for (const Ref<RewardPreview>& preview : _rewardPreviews) {
    if (preview->Owner().IsActive() && preview->IsOf(reward)) return preview;
  }
  return {};
}

}  // namespace quillmoor
