#include "game/shop/ads/prize/SuperRVPopup.h"

#include "engine/ui/Label.h"
#include "engine/ui/PictureView.h"
#include "game/core/localization/Localization.h"
#include "game/data/rewards/RewardType.h"
#include "game/meta/missions/MissionObjectivesController.h"
#include "game/shop/ads/RvController.h"
#include "game/shop/ads/prize/SuperRVManager.h"
#include "game/ui/collect/CollectEffects.h"
#include "game/ui/controls/StatusBarCoins.h"
#include "game/ui/rewards/RewardPanel.h"

namespace quillmoor {

using namespace engine;
using Resource = RewardType::Resource;

COMPONENT(SuperRVPopup, Popup, _coinsRewardParent, _boostersRewardParent, _livesRewardParent,
          _boostersRewardImage, _coinsRewardText, _boostersRewardText, _livesRewardText)
OPERATIONS(SuperRVPopup, OnConfirmClick, OnCloseClick)

void SuperRVPopup::TryShow(const PopupParameters& parameters) {
  const std::optional<Reward> reward = SuperRVManager::GetCurrentReward();
  Popup::TryShow(parameters);
  if (!reward) return Popup::Hide();
  SetupPopup(*reward);
}

void SuperRVPopup::SetupPopup(const Reward& reward) {
  _currentReward = reward;
  const Resource resource = reward.type->resource;
  const bool isCoins = resource == Resource::Coin, isLives = resource == Resource::UnlimitedLives;
  _coinsRewardParent->SetActive(isCoins);
  _livesRewardParent->SetActive(isLives);
  _boostersRewardParent->SetActive(!isCoins && !isLives);
  const std::string icon = reward.icon();
  _boostersRewardImage->SetPicture(icon.substr(icon.rfind('/') + 1));
  _currentRewardText = isCoins ? _coinsRewardText : isLives ? _livesRewardText : _boostersRewardText;
  _currentRewardText->SetText(reward.GetAmountAsString("x"));
}

void SuperRVPopup::OnConfirmClick() {
  if (std::exchange(_isWatching, true)) return;  // a second tap, before the video opens
  RvController::ShowRewardedVideo([reward = _currentReward] { Grant(reward); },
                                  {*this, &SuperRVPopup::OnWatched}, "SuperRV");
}

void SuperRVPopup::OnCloseClick() {
  Hide();
}

void SuperRVPopup::Grant(const Reward& reward) {
  SuperRVManager::OnPopupWatched();
  MissionObjectivesController::OnObjectiveProgress(ObjectiveIDEnum::WatchOptionalAds, 1, false);
  RewardPanel& panel = *RewardPanel::Instance();
  if (reward.type->resource != Resource::Spin)
    return panel.ApplyRewardWithAnalytics(reward, PlacementType::SuperRV);
  // The reward is a spin of the wheel: the reward panel chooses its prize at random and grants it.
  panel.PreparePopup(Localization::GetTranslation("Generic.Reward"), "", reward, PlacementType::SuperRV);
}

void SuperRVPopup::OnWatched(bool isWatched) {
  _isWatched = isWatched;
  if (isWatched) ShowClaimed();
  Hide();
}

void SuperRVPopup::ShowClaimed() const {
  if (_currentReward.type->resource == Resource::Spin) return RewardPanel::Instance()->ShowPopup();
  const Vector3 from = _currentRewardText->Transform().Position();
  if (_currentReward.type->resource == Resource::Coin) {
    StatusBarCoins::FlyInLarge(_currentReward.amount, from);
  } else {
    RewardPanel::Instance()->CollectThroughGivenTarget(_currentReward, {}, 1, from);
  }
}

/// Starts the pause until the next offer, if the popup is closed in any way without a watched video.
void SuperRVPopup::Hide() {
  if (isVisible() && !IsHiding() && !_isWatched) SuperRVManager::OnPopupCanceled();
  Popup::Hide();
}

}  // namespace quillmoor
