#include "game/leagues/LeagueLesson.h"

#include "game/leagues/LeagueInfoPopup.h"
#include "game/leagues/LeaguesManager.h"

namespace quillmoor {

COMPONENT(LeagueLesson, MenuPopup)

bool LeagueLesson::IsDue() {
  return LeaguesManager::CanOpenTutorial();
}

PopupParameters LeagueLesson::Parameters() {
  return PopupParameters().Set(LeagueInfoPopup::PARAM_FIRST_TIME, true);
}

void LeagueLesson::Show(const PopupParameters& parameters) {
  LeaguesManager::RememberTutorial();
  MenuPopup::Show(parameters);
}

}  // namespace quillmoor
