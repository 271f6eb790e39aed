#include "game/shop/live/Countdown.h"

#include "engine/time/DeviceFormat.h"
#include "engine/ui/Label.h"
#include "game/liveoffers/conditions/TimeConditions.h"
#include "game/liveoffers/offers/Feature.h"

namespace quillmoor {

using namespace engine;
using zephro::offers::Feature;
using zephro::offers::TimeConditions;

COMPONENT(Countdown, Component, _countdownText)

namespace {

std::string TwoFigures(int64_t number) {
  return DeviceFormat::Number(static_cast<double>(number), "D2");
}

}  // namespace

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
  if (left.TotalDays() > 1) return _countdownText->SetKey("zephrolive.countdown.days", left.Days());
  if (left.TotalHours() > 12) return _countdownText->SetKey("zephrolive.countdown.hours", left.Hours());
  std::string clock = TwoFigures(left.Minutes()) + ":" + TwoFigures(left.Seconds());
  if (left.TotalMinutes() > 60) clock = TwoFigures(left.Hours()) + ":" + clock;
  _countdownText->SetKey("zephrolive.countdown.clock", clock);
}

}  // namespace quillmoor
