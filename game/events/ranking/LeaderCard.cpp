#include "game/events/ranking/LeaderCard.h"

#include "engine/ui/Label.h"
#include "engine/ui/LookPainter.h"
#include "engine/ui/PictureView.h"
#include "game/collections/SeasonPassManager.h"
#include "game/core/text/StringUtils.h"
#include "game/ui/controls/PlayerPicture.h"
#include "game/ui/rewards/RewardPreview.h"

namespace quillmoor {

using namespace engine;

COMPONENT(LeaderCard, Component, entry, line, imgBack, lblRank, lblNickname, lblScore, imgMedal, avatar,
          rewardPreview, medals, lookDefault, lookWinning, lookPrimary)

void LeaderCard::Draw(const LeaderData& data, bool useNew) {
  ShowLine(false);
  _isPrimary = data.primary;
  SetZone(false);
  lblNickname->SetText(data.nickname);
  lblNickname->SetStyle(data.premium && SeasonPassManager::available() ? "premium-name" : "player-name");
  lblScore->SetText(StringUtils::AbbreviateNumber(data.scoreNew, false, true));
  avatar->Show(data.skin, data.accessory);
  DrawRank(useNew ? data.rank0New : data.rank0Old);
  if (!rewardPreview) return;
  const Reward& reward = useNew ? data.rewardNew : data.rewardOld;
  rewardPreview->Owner().SetActive(static_cast<bool>(reward.type));
  if (reward.type) rewardPreview->Set(reward);
}

void LeaderCard::DrawRank(int rank0) {
  const auto place = static_cast<size_t>(rank0);
  const bool hasMedal = place < medals.size();
  imgMedal->Owner().SetActive(hasMedal);
  lblRank->Owner().SetActive(!hasMedal);
  if (hasMedal) imgMedal->SetPicture(medals[place]);
  lblRank->SetNumber(rank0 + 1);
}

void LeaderCard::SetZone(bool isWinning) {
  imgBack->SetLook(_isPrimary ? lookPrimary : isWinning ? lookWinning : lookDefault);
}

void LeaderCard::DrawLine() {
  ShowLine(true);
}

void LeaderCard::ShowLine(bool isLine) {
  entry->SetActive(!isLine);
  if (line) line->SetActive(isLine);
}

void LeaderCard::AnimateNewRank(int rank0New, float duration) {
  DrawRank(rank0New);
  for (SceneObject* place : {&lblRank->Owner(), &imgMedal->Owner()})
    place->Transform().PunchScale({0.35f, 0.35f, 0}, duration, {.count = 2, .damping = 3}).Play();
}

}  // namespace quillmoor
