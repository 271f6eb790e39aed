#include "game/shop/live/Countdown.h"

#include "engine/time/DeviceFormat.h"
#include "engine/ui/Label.h"
#include "game/liveoffers/conditions/TimeConditions.h"

namespace quillmoor {

using namespace engine;

COMPONENT(Countdown, Component, _countdownText)

namespace {

std::string TwoFigures(int64_t number) {
  return DeviceFormat::Number(static_cast<double>(number), "D2");
}

}  // namespace

void Countdown::Init(bool isShown, const zephro::offers::TimeConditions* activeTime) {
  _activeTime = activeTime;
  Owner().SetActive(isShown && activeTime);
  if (isShown && activeTime) Update();
}

void Countdown::Update() {
  if (!_activeTime) return;
  const TimeSpan left = _activeTime->GetRemainingTime();
  if (left <= TimeSpan()) return _countdownText->SetKey("zephrolive.countdown.over");
  if (left.TotalDays() > 1) return _countdownText->SetKey("zephrolive.countdown.days", left.Days());
  if (left.TotalHours() > 12) return _countdownText->SetKey("zephrolive.countdown.hours", left.Hours());
  std::string clock = TwoFigures(left.Minutes()) + ":" + TwoFigures(left.Seconds());
  if (left.TotalMinutes() > 60) clock = TwoFigures(left.Hours()) + ":" + clock;
  _countdownText->SetKey("zephrolive.countdown.clock", clock);
}

}  // namespace quillmoor
