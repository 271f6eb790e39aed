#include "game/ui/rewards/ProgressMarker.h"

#include "engine/content/Catalogue.h"
#include "engine/content/TextParsing.h"
#include "engine/ui/Label.h"
#include "engine/ui/PictureView.h"
#include "game/ui/rewards/RewardPreview.h"

namespace quillmoor {

using namespace engine;

COMPONENT(ProgressMarker, Component, imgBadgeFill, imgCheckmark, lblNumber, rewardPreview, collectFrom,
          imageRoman, _hiddenWhenReached)

bool ProgressMarker::Unlocked() const {
  return imgBadgeFill->IsActive();
}
void ProgressMarker::SetUnlocked(bool isUnlocked) {
  imgBadgeFill->SetActive(isUnlocked);
  if (_hiddenWhenReached) _hiddenWhenReached->SetActive(!isUnlocked);
}

bool ProgressMarker::Redeemed() const {
  return imgCheckmark->IsActive();
}
void ProgressMarker::SetRedeemed(bool isRedeemed) {
  imgCheckmark->SetActive(isRedeemed);
  ShowIcon();
}

const Reward& ProgressMarker::TheReward() const {
  return rewardPreview->ShownReward();
}
void ProgressMarker::SetReward(const Reward& reward) {
  rewardPreview->SetUnchanged(reward);
  rewardPreview->Owner().SetActive(!reward.empty());
  ShowIcon();
}

void ProgressMarker::ShowIcon() {
  const Reward& reward = TheReward();
  const std::string opened = Redeemed() ? reward.openedIcon() : "";
  rewardPreview->KeepIcon(opened.empty() ? reward.icon() : opened,
                          Redeemed() ? Colour{0.5f, 0.5f, 0.5f, 1} : Colour{1, 1, 1, 1});
}

int ProgressMarker::Number() const {
  return ReadInt<int>(lblNumber->Text()).value_or(-1);
}

void ProgressMarker::SetNumber(int number) {
  const std::string picture = "pictures/" + std::string(IMAGE_PREFIX) + ToText(number);
  const bool hasPicture = imageRoman && Catalogue::Has(picture);
  if (imageRoman) imageRoman->SetPicture(hasPicture ? picture : "");
  if (!hasPicture) lblNumber->SetText(ToText(number));
}

}  // namespace quillmoor
