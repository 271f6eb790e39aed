#include "game/core/TrustedTime.h"
#include "game/core/localization/Localization.h"
#include "game/data/server/NetworkClientHandler.h"
#include "game/data/server/NetworkManager.h"
#include "game/debug/menu/DebugAttachZephro.h"
#include "game/events/LiveOp.h"
#include "game/events/LiveOpManager.h"
#include "services/phone/PhoneServices.h"
#include "services/publisher/Tidewell.h"
#include "services/server/OakmereServer.h"

namespace quillmoor {

using namespace engine;
using services::PhoneServices;
using services::Tidewell;

namespace {

std::string PrintTimeSpan(TimeSpan span) {
  return Format("{} days, {} hours, {} minutes", span.Days(), span.Hours(), span.Minutes());
}

void LetEventsCatchUp() {
  if (!LiveOpManager::Exists()) return;
  for (const Ref<LiveOp>& event : LiveOpManager::liveOps()) {
    if (event->enabled) event->SimulateTimeAway();
  }
}

std::string AnalyticsId() {
  return Tidewell::TheAnalytics() ? Tidewell::TheAnalytics()->UserId() : "";
}

}  // namespace

void DebugAttachZephro::SetTimeDebugMenu(Screen& screen) {
  screen.AddToggle("Override Time", TrustedTime::debugOverrideDateTime(), [](bool isOn) {
    TrustedTime::SetDebugOverrideDateTime(isOn);
    Log::Information(TrustedTime::datetimeUTC().ToText());
  });
  screen.AddToggle("Time Override Forward", _timeOverrideForward,
                   [this](bool isForward) { _timeOverrideForward = isForward; });
  _timeOverrideLabel = &screen.AddLabel([] { return PrintTimeSpan(TrustedTime::offset()); });
  screen.AddButton("Reset Time", [this] {
    TrustedTime::ResetOffset();
    _timeOverrideLabel->Refresh();
  });
  for (const WeekDay day : {WeekDay::Monday, WeekDay::Tuesday, WeekDay::Wednesday, WeekDay::Thursday,
                            WeekDay::Friday, WeekDay::Saturday, WeekDay::Sunday}) {
    screen.AddButton(Format("Force {}", NameOf(day)), [this, day] { SkipToDayOfWeek(day); });
  }
  const std::pair<const char*, TimeSpan> moves[] = {{"Move 5 minutes", TimeSpan::FromMinutes(5)},
                                                    {"Move 1 Hour", TimeSpan::FromHours(1)},
                                                    {"Move 1 Day", TimeSpan::FromDays(1)},
                                                    {"Move 1 Week", TimeSpan::FromDays(7)},
                                                    {"Move 1 Month", TimeSpan::FromDays(31)}};
  for (const auto& [label, span] : moves) screen.AddButton(label, [this, span = span] { SkipTime(span); });
}

void DebugAttachZephro::SkipTime(TimeSpan span) {
  TrustedTime::IncreaseOffset(_timeOverrideForward ? span : -span);
  if (_timeOverrideForward) LetEventsCatchUp();
  OnTimeMoved();
}

void DebugAttachZephro::SkipToDayOfWeek(WeekDay day) {
  const TimeSpan step = TimeSpan::FromDays(_timeOverrideForward ? 1 : -1);
  const DateTime now = TrustedTime::datetimeLocal();
  DateTime target = now + step;
  while (target.DayOfWeek() != day) target = target + step;
  TrustedTime::IncreaseOffset(target - now);
  LetEventsCatchUp();
  OnTimeMoved();
}

void DebugAttachZephro::OnTimeMoved() {
  Log::Information(TrustedTime::datetimeUTC().ToText());
  _timeOverrideLabel->Refresh();
}

void DebugAttachZephro::SetLanguageDebugMenu(Screen& screen) {
  screen.AddButton("System Language", &Localization::ResetLanguage);
  static constexpr std::pair<const char*, const char*> kLanguages[] = {
      {"Force English", "EN"}, {"Force French", "FR"}, {"Force Spanish", "ES"}, {"Force Japanese", "JA"},
      {"Force Russian", "RU"}, {"Force Korean", "KO"}, {"Force German", "DE"}};
  for (const auto& [label, code] : kLanguages)
    screen.AddButton(label, [code = code] { Localization::SetLanguage(code); });
}

/// Lists keyboard shortcuts of other developer tools. The game itself does not handle them.
void DebugAttachZephro::SetShortcutsDebugMenu(Screen& screen) {
  for (const char* shortcut : {"A = start AI bot (single stage)", "Shift + A = start AI bot w(infinite mode)",
                               "A (while bot running) = stop AI bot", "S (while inside game) = win stage",
                               "W (while inside game) = win level", "P = load previous level",
                               "ESC = open quillmoor debug screen", "V = open Zephro debug screen"}) {
    screen.AddLabel(shortcut);
  }
}

void DebugAttachZephro::SetServerDebugMenu(Screen& screen) {
  const auto server = NetworkManager::FindServer();
  screen.AddLabel(server ? server->Host() : "");
  screen.AddLabel(Format("server Time: {}", TrustedTime::Timestamp()));
}

void DebugAttachZephro::SetIDDebugMenu(Screen& screen) {
  const auto copy = [](const std::string& text) {
    if (PhoneServices::ThePhone()) PhoneServices::ThePhone()->Copy(text);
  };
  screen.AddLabel("userID: " + NetworkClientHandler::PlayerId());
  screen.AddButton("copy userID", [copy] { copy(NetworkClientHandler::PlayerId()); });
  screen.AddLabel("ZephroAnalyticsId: " + AnalyticsId());
  screen.AddButton("copy analyticsID", [copy] { copy(AnalyticsId()); });
}

}  // namespace quillmoor
