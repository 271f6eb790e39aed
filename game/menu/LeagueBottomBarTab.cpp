#include "game/menu/LeagueBottomBarTab.h"

#include <algorithm>

#include "engine/ui/PictureView.h"
#include "game/leagues/LeaguesManager.h"

namespace quillmoor {

using namespace engine;

COMPONENT(LeagueBottomBarTab, BottomBarTab, _availableLeagueIcons)

void LeagueBottomBarTab::Awake() {
  BottomBarTab::Awake();
  LeaguesManager::onNewLeagueInitialized.Add({*this, &LeagueBottomBarTab::UpdateIconBasedOnCurrentLeague});
  UpdateIconBasedOnCurrentLeague();
}

void LeagueBottomBarTab::UpdateIconBasedOnCurrentLeague() {
  if (_availableLeagueIcons.empty()) return;
  const int last = static_cast<int>(_availableLeagueIcons.size()) - 1;
  _icon->SetPicture(
      _availableLeagueIcons[std::clamp(static_cast<int>(LeaguesManager::GetCurrentLeague()), 0, last)]);
}

}  // namespace quillmoor
