#include "game/shop/live/Countdown.h"

#include "engine/ui/Label.h"
#include "game/core/text/StringUtils.h"
#include "game/liveoffers/conditions/TimeConditions.h"
#include "game/liveoffers/offers/Feature.h"

namespace quillmoor {

using namespace engine;
using zephro::offers::Feature;
using zephro::offers::TimeConditions;

COMPONENT(Countdown, Component, _countdownText, _useShortTxt)

void Countdown::Init(Feature& offer) {
  const bool isShown = offer.visual.showCountdown && offer.GetCondition<TimeConditions>();
  Owner().SetActive(isShown);
  if (!isShown) return;
  _offer = offer;
  Update();
}

void Countdown::Update() {
  if (!_offer) return;
  const TimeSpan left = _offer->GetCondition<TimeConditions>()->GetRemainingTime();
  if (left <= TimeSpan()) return _countdownText->SetKey("zephrolive.countdown.over");
  if (_useShortTxt)
    return _countdownText->SetText(
        StringUtils::FormatTimeSpan(left, StringUtils::TimeFormat::TwoLargestDenominations));
  if (left.Days() == 1) return _countdownText->SetKey("zephrolive.countdown.day");
  if (left.TotalDays() > 1) return _countdownText->SetKey("zephrolive.countdown.days", left.Days());
  if (left.TotalHours() > 12) return _countdownText->SetKey("zephrolive.countdown.hours", left.Hours());
  std::string clock = StringUtils::FormatTimeSpan(left, StringUtils::TimeFormat::HourMinuteSecond);
  if (clock.starts_with("00:")) clock.erase(0, 3);
  _countdownText->SetKey("zephrolive.countdown.clock", clock);
}

}  // namespace quillmoor
