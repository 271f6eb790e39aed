#include "game/leagues/LeagueBannerUI.h"

#include <algorithm>

#include "engine/content/Template.h"
#include "engine/ui/Label.h"
#include "engine/ui/PictureView.h"
#include "game/core/TrustedTime.h"
#include "game/core/text/StringUtils.h"
#include "game/leagues/LeagueInfoPopup.h"
#include "game/leagues/LeaguesManager.h"
#include "game/ui/controls/RecolorableGroup.h"

namespace quillmoor {

using namespace engine;

COMPONENT(LeagueBannerUI, Component, _medal, _leagueText, _timerText, _timer)
OPERATIONS(LeagueBannerUI, OpenInformation)

void LeagueBannerUI::OnEnable() {
  StartRoutine(KeepTime(), "time");
}

void LeagueBannerUI::Show(const LeagueSO& league) {
  _medal->SetPicture(league.badge);
  _leagueText->SetKey(Format("League.{}", NameOf(league.tag)));
  Owner().GetOrAdd<RecolorableGroup>().ApplyTheme(league.theme);
}

Routine LeagueBannerUI::KeepTime() {
  while (true) {
    const TimeSpan left = LeaguesManager::leagueEndTime() - TrustedTime::datetimeLocal();
    _timer->SetActive(left > TimeSpan());
    _timerText->SetText(StringUtils::FormatTimeSpan(std::max(left, TimeSpan()),
                                                    StringUtils::TimeFormat::TwoLargestDenominations));
    co_await Seconds(1);
  }
}

void LeagueBannerUI::OpenInformation() {
  Template::Load("leagues/information")->Show().FindBelow<LeagueInfoPopup>()->TryShow({});
}

}  // namespace quillmoor
