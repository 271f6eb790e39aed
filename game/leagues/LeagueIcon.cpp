#include "game/leagues/LeagueIcon.h"

#include "engine/ui/Button.h"
#include "engine/ui/PictureView.h"
#include "game/leagues/LeaguesManager.h"
#include "game/ui/tooltips/OpenDetailsButton.h"

namespace quillmoor {

using namespace engine;

COMPONENT(LeagueIcon, Component, _badge, _present, _giftImage, _detailsButton)

void LeagueIcon::UpdateDisplay(const LeagueSO& league) {
  constexpr float kPale = 0.45f;
  const League current = LeaguesManager::GetCurrentLeague();
  _badge->SetPicture(league.badge);
  _badge->colour.a = league.tag > current ? kPale : 1;
  _present->SetActive(league.tag == current);
  const auto reward = league.rewards.TryGetEnterLeagueReward();
  _detailsButton->reward = reward.value_or(Reward());
  _detailsButton->btn()->SetInteractable(reward.has_value());
  _giftImage->SetActive(reward.has_value());
}

}  // namespace quillmoor
