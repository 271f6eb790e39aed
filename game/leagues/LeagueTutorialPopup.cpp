#include "game/leagues/LeagueTutorialPopup.h"

#include "game/leagues/LeagueInfoPopup.h"
#include "game/leagues/LeaguesManager.h"

namespace quillmoor {

COMPONENT(LeagueTutorialPopup, MenuPopup)

bool LeagueTutorialPopup::IsDue() {
  return LeaguesManager::CanOpenTutorial();
}

PopupParameters LeagueTutorialPopup::Parameters() {
  return PopupParameters().Set(LeagueInfoPopup::PARAM_FIRST_TIME, true);
}

void LeagueTutorialPopup::Show(const PopupParameters& parameters) {
  LeaguesManager::RememberTutorial();
  MenuPopup::Show(parameters);
}

}  // namespace quillmoor
