#include "game/partner/slots/SlotRewardItem.h"

#include "engine/sound/SoundDevice.h"
#include "engine/ui/Label.h"
#include "engine/ui/PictureView.h"
#include "game/ui/tooltips/TooltipManager.h"

namespace quillmoor {

using namespace engine;

COMPONENT(SlotRewardItem, Component, _rewardImage, _rewardAmount, _scoreText, _canvasGroup, _checkMark,
          _popupSpawnPoint, _tokenReward, _tokenAmount)
OPERATIONS(SlotRewardItem, ShowContents)

void SlotRewardItem::Setup(const std::string& sprite, const std::string& rewardText, int scoreRequired,
                           const std::string& tokenAmount, bool isCollected) {
  _score = scoreRequired;
  _isComplete = isCollected;
  _rewardImage->SetPicture(sprite);
  _rewardAmount->SetText(rewardText);
  _tokenReward->SetActive(!tokenAmount.empty());
  _tokenAmount->SetText(tokenAmount);
  _scoreText->SetNumber(scoreRequired);
  _canvasGroup->SetAlpha(isCollected ? 0 : 1);
  _checkMark->Transform().SetLocalScale(isCollected ? 1 : 0);
}

void SlotRewardItem::ShowContents() {
  const Ref<TooltipManager> tooltips = TooltipManager::Instance();
  if (!_rewardToPopup || _isComplete || !tooltips) return;
  tooltips->ShowAsRewards(*_rewardToPopup, _popupSpawnPoint, Tooltip::PointTo::Bottom);
}

void SlotRewardItem::PlayAnimation() {
  _isComplete = true;
  SoundDevice::Current()->Play("sounds/star");
  _checkMark->Transform().ScaleTo(1, 1).From(Vector3(0)).Ease(Ease::OutBack).Play();
  _canvasGroup->FadeTo(0, 1).From(1).DelayAtStart(0.25f).Play();
}

}  // namespace quillmoor
