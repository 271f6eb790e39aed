#include "game/leagues/LeagueBannerUI.h"

#include "engine/content/Template.h"
#include "engine/ui/Label.h"
#include "engine/ui/PictureView.h"
#include "game/core/TrustedTime.h"
#include "game/leagues/LeagueInfoPopup.h"
#include "game/leagues/LeaguesManager.h"
#include "game/ui/controls/RecolorableGroup.h"
#include "game/ui/text/CountdownLabel.h"

namespace quillmoor {

using namespace engine;

COMPONENT(LeagueBannerUI, Component, _medal, _leagueText, _timer)
OPERATIONS(LeagueBannerUI, OpenInformation)

void LeagueBannerUI::Awake() {
  _timer->Count([] { return LeaguesManager::leagueEndTime() - TrustedTime::datetimeLocal(); });
}

void LeagueBannerUI::Show(const LeagueSO& league) {
  _medal->SetPicture(league.badge);
  _leagueText->SetKey(Format("League.{}", NameOf(league.tag)));
  Owner().GetOrAdd<RecolorableGroup>().ApplyTheme(league.theme);
}

void LeagueBannerUI::OpenInformation() {
  Template::Load("leagues/information")->Show().FindBelow<LeagueInfoPopup>()->TryShow({});
}

}  // namespace quillmoor
