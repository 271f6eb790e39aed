#include "game/partner/screens/PartnerEventFinalPrizePopup.h"

#include "engine/ui/PictureView.h"
#include "game/board/level/AIPlayer.h"
#include "game/gifts/GiftSlots.h"

namespace quillmoor {

using namespace engine;

COMPONENT(PartnerEventFinalPrizePopup, View, _cakeImage, _rewardsContainer)

void PartnerEventFinalPrizePopup::Setup(const std::string& cakeIllustration, std::vector<Reward> rewards,
                                        Action<> onCollect) {
  _cakeImage->SetPicture(cakeIllustration);
  _rewards = std::move(rewards);
  _coins = std::make_unique<PendingCoins>(_rewards);
  _onClose = std::move(onCollect);
}

void PartnerEventFinalPrizePopup::Show(bool isInstant) {
  View::Show(isInstant);
  constexpr float kHousesAlone = 1;
  CallLater("prizes", kHousesAlone, [this] { _rewardsContainer->Show(_rewards); });
  if (AIPlayer::aiBotPlaying) CallLater("take", 2, [this] { Hide(); });
}

void PartnerEventFinalPrizePopup::Hide() {
  CancelCall("prizes");
  _coins.reset();
  _rewardsContainer->Launch();
  View::Hide();
}

}  // namespace quillmoor
