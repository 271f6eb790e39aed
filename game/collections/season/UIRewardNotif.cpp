#include "game/collections/season/UIRewardNotif.h"

#include "game/collections/SeasonPass.h"
#include "game/collections/SeasonPassManager.h"

namespace quillmoor {

using namespace engine;

COMPONENT(UIRewardNotif, Component, notification)

void UIRewardNotif::Start() {
  SeasonPassManager::OnProgress.Add({*this, &UIRewardNotif::Redraw});
  SeasonPassManager::OnTrackPurchase.Add(
      {*this, [this](const SeasonPass&, const std::string&, bool) { Redraw(); }});
  Redraw();
}

void UIRewardNotif::Redraw() {
  notification->SetActive(SeasonPassManager::available() && !SeasonPassManager::current()->fullyRedeemed());
}

}  // namespace quillmoor
