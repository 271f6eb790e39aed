#include "game/meta/luck/LuckyAttemptIntroFallingStar.h"

#include "engine/ui/PictureView.h"
#include "game/data/rewards/Reward.h"

namespace quillmoor {

COMPONENT(LuckyAttemptIntroFallingStar, engine::Component, _reward, _rewardImage)

void LuckyAttemptIntroFallingStar::ShowReward(const Reward& reward) {
  _rewardImage->SetPicture(reward.icon());
  _reward->SetActive(true);
}

}  // namespace quillmoor
