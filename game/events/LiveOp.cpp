#include "game/events/LiveOp.h"

#include "game/core/TrustedTime.h"
#include "game/core/localization/Localization.h"
#include "game/core/notifications/NotificationsManager.h"
#include "game/core/text/StringUtils.h"
#include "game/core/time/SerialDateTime.h"
#include "game/data/PlayerProfile.h"
#include "game/data/config/RemoteConfigsLoader.h"
#include "game/events/LiveOpPopup.h"
#include "game/flow/Guarded.h"
#include "game/leagues/LeaguesManager.h"
#include "game/ui/rewards/RewardPanel.h"

namespace quillmoor {

using namespace engine;

COMPONENT(LiveOp, Component, _saveId, _remoteConfig, _displayName, _description, _introDescription,
          _collectIcon, _preview, introPopupAddressablePath, progressPopupAddressablePath,
          forcePopupOnFirstSeen, showProgressUponJoin, promptImmediateRejoin, backSimulateUponJoin,
          durationAfterManualJoin, _durationType, _rewards)

namespace {

bool IsSet(const DateTime& date) {
  return SerialDateTime::IsValid(date);
}

LiveOpWindow InUtc(const LiveOpWindow& window) {
  return {TrustedTime::LocalToUTC(window.start), TrustedTime::LocalToUTC(window.end)};
}

League LeagueOfNow() {
  return LeaguesManager::unlocked() ? LeaguesManager::GetCurrentLeague() : League::None;
}

}  // namespace

DateTime LiveOp::Now() {
  return TrustedTime::datetimeUTC().CutTo(DateUnit::Second);
}

std::string LiveOp::displayName() const {
  return Text(_displayName);
}

std::string LiveOp::Text(const std::string& text) {
  return text.starts_with("t:") ? Localization::GetTranslation(text.substr(2)) : text;
}

// ------------------------------------------------------------------------------------------ how it stands

bool LiveOp::joinedEver() const {
  return IsSet(_joinDate);
}

DateTime LiveOp::InstanceEnd() const {
  if (IsSet(_earlyFinishDate)) return _earlyFinishDate;
  return IsTimed() ? _joinDate + durationAfterManualJoin : _joinedWindow.end;
}

bool LiveOp::IsInstanceRunning() const {
  return joinedEver() && _joinedWindow.start <= Now() && Now() < InstanceEnd();
}

bool LiveOp::IsInJoinedWindow() const {
  if (!joinedEver()) return false;
  if (_joinedWindow.Has(Now())) return true;
  // After a journey the calendar begins its windows at other moments; they are the same ones all the same.
  const LiveOpWindow window = InUtc(_schedule.GetWindowForDate(TrustedTime::datetimeLocal()));
  const TimeSpan moved = window.start - _joinedWindow.start;
  return std::max(moved, -moved) < _joinedWindow.Length() * 0.5;
}

LiveOpWindow LiveOp::CurrentWindow() const {
  return IsInJoinedWindow() ? _joinedWindow : InUtc(_schedule.GetWindowForDate(TrustedTime::datetimeLocal()));
}

DateTime LiveOp::AvailableUntil() const {
  const bool canRepeat = _durationType == DurationType::RepeatTimedInstance;
  const bool isItsInstance = IsInJoinedWindow() ? !canRepeat : IsInstanceRunning();
  return isItsInstance ? InstanceEnd() : CurrentWindow().end;
}

TimeSpan LiveOp::availableTimeRemaining() const {
  return AvailableUntil() - Now();
}

TimeSpan LiveOp::activeTimeRemaining() const {
  return IsInstanceRunning() ? InstanceEnd() - Now() : TimeSpan();
}

bool LiveOp::levelReqMet() const {
  return PlayerProfile::Instance().levelData().levelNum + 1 >= GetMinLevel();
}

bool LiveOp::available() const {
  return enabled && levelReqMet() && availableTimeRemaining() > TimeSpan();
}

bool LiveOp::availableForeShadowing() const {
  return enabled && !levelReqMet() && availableTimeRemaining() > TimeSpan();
}

bool LiveOp::active() const {
  return enabled && levelReqMet() && IsInstanceRunning();
}

bool LiveOp::joinedCurrentInstance() const {
  return IsInstanceRunning() || (_durationType != DurationType::RepeatTimedInstance && IsInJoinedWindow());
}

bool LiveOp::CanRejoinAtOnce() const {
  return promptImmediateRejoin && _durationType == DurationType::RepeatTimedInstance && available() &&
         IsInJoinedWindow();
}

bool LiveOp::unreadResults() const {
  return joinedEver() && Now() >= InstanceEnd() && _seenDate < InstanceEnd();
}

bool LiveOp::onboarded() const {
  return _introSeenUntil > Now();
}

bool LiveOp::shouldShowBadge() const {
  if (!enabled || !levelReqMet()) return false;
  return unreadResults() || active() || (available() && !joinedCurrentInstance());
}

double LiveOp::LengthShare() const {
  const DateTime end = IsTimed() ? _joinDate + durationAfterManualJoin : _joinedWindow.end;
  return (InstanceEnd() - _joinDate).TotalHours() / (end - _joinDate).TotalHours();
}

std::string LiveOp::instanceId() const {
  if (!joinedEver()) return {};
  const std::string day = TrustedTime::UTCToLocal(_joinedWindow.start).Write("yyyyMMdd");
  if (_durationType != DurationType::RepeatTimedInstance) return day;
  return Format("{}_{}", day, _joinCountCurrentWindow);
}

std::string LiveOp::GetTimerString(bool& finished) const {
  const TimeSpan left = joinedCurrentInstance() ? activeTimeRemaining() : availableTimeRemaining();
  finished = unreadResults() || left <= TimeSpan();
  if (finished) return Localization::GetTranslation("Generic.Finished");
  return StringUtils::FormatTimeSpan(left, StringUtils::TimeFormat::TwoLargestDenominations);
}

std::string LiveOp::GetTimerString() const {
  bool finished = false;
  return GetTimerString(finished);
}

// ------------------------------------------------------------------------------------------- taking part

Ref<LiveOpPopup> LiveOp::Join() {
  // The window may have closed while the player was reading.
  if (!joinedCurrentInstance() && available()) {
    // An instance that the clock has left behind, because it was set back, is over.
    if (_withinActiveInstance) FinishEventInstance(FinishReason::Expired);
    if (!IsInJoinedWindow()) _withinAvailabilityWindow = false;
    _joinedWindow = CurrentWindow();
    _joinDate = Now();
    _earlyFinishDate = _simulatedDate = TrustedTime::emptyDateTime;
    SimulateTimeAway();
    if (NotificationConfig()) {
      NotificationsManager::PromptPermissionRequest(
          Localization::GetTranslation("Notifications.LiveOps.Context"))
          .Forget();
    }
  }
  return showProgressUponJoin && joinedCurrentInstance() ? InstantiateProgressPopup() : Ref<LiveOpPopup>();
}

void LiveOp::FlagEarlyFinish() {
  if (!IsSet(_earlyFinishDate)) _earlyFinishDate = std::min(Now(), InstanceEnd());
}

void LiveOp::Try(const char* what, const std::function<void()>& step) const {
  Guarded::Run(Format("[LiveOp-{}] {}", _saveId, what).c_str(), step);
}

void LiveOp::SimulateTimeAway() {
  if (!enabled || !joinedEver()) return;
  const DateTime now = Now();
  const bool isInitial = _simulatedDate < _joinDate;
  if (isInitial) Try("Could not begin", [this] { BeginWhatIsNew(); });

  const DateTime end = InstanceEnd();
  DateTime from = isInitial ? _joinDate : std::min(_simulatedDate, end);
  if (isInitial && !IsTimed() && backSimulateUponJoin) from = _joinedWindow.start;
  const DateTime to = std::clamp(now, std::min(_joinDate, end), end);
  if (to > from) Try("Could not simulate", [&] { Simulate(from, to, isInitial, to == end); });
  // A clock that was set back gives nobody the same hours twice.
  _simulatedDate = std::max(_simulatedDate, to);

  Try("Could not end", [&] { EndWhatIsOver(now); });
  Save();
}

void LiveOp::BeginWhatIsNew() {
  if (_withinActiveInstance) return;
  if (!_withinAvailabilityWindow) _joinCountCurrentWindow = 0;
  _withinAvailabilityWindow = true;
  StartEventInstance();
}

void LiveOp::StartEventInstance() {
  newlyActive = _withinActiveInstance = true;
  ++_joinCountCurrentWindow;
  _initialLeague = LeagueOfNow();
  Save();
}

void LiveOp::EndWhatIsOver(const DateTime& now) {
  const DateTime end = InstanceEnd();
  if (now < end) return;
  if (_withinActiveInstance)
    FinishEventInstance(IsSet(_earlyFinishDate) ? FinishReason::Early : FinishReason::Expired);
  if (_durationType != DurationType::RepeatTimedInstance || now >= _joinedWindow.end)
    _withinAvailabilityWindow = false;
}

void LiveOp::FinishEventInstance(FinishReason) {
  _withinActiveInstance = false;
  Save();
}

void LiveOp::ReportStart() {
  inGame = true;
  MarkCollected();
}
void LiveOp::ReportWin(bool) {
  inGame = false;
}
void LiveOp::ReportLoss() {
  inGame = false;
}
void LiveOp::ReportContinue() {
  inGame = true;
}

// ---------------------------------------------------------------------------------------- what is saved

void LiveOp::Fill(LiveOpData& data) const {
  const auto text = [](const DateTime& date) {
    return IsSet(date) ? SerialDateTime(date).ToStringUTC() : std::string();
  };
  data.dateSimulated = text(_simulatedDate);
  data.dateJoined = text(_joinDate);
  data.dateFinishedEarly = text(_earlyFinishDate);
  data.dateSeen = text(_seenDate);
  data.lastSeenIntro = text(_introSeenUntil);
  data.windowStart = text(_joinedWindow.start);
  data.windowEnd = text(_joinedWindow.end);
  data.newlyActive = newlyActive;
  data.withinActiveInstance = _withinActiveInstance;
  data.withinAvailabilityWindow = _withinAvailabilityWindow;
  data.inGame = inGame;
  data.joinCountCurrentWindow = _joinCountCurrentWindow;
  data.initialLeague = _initialLeague == League::None ? LeagueOfNow() : _initialLeague;
}

void LiveOp::Take(const LiveOpData& data) {
  const auto date = [](const std::string& text) { return SerialDateTime::FromString(text).dateTimeUTC(); };
  _simulatedDate = date(data.dateSimulated);
  _joinDate = date(data.dateJoined);
  _earlyFinishDate = date(data.dateFinishedEarly);
  _seenDate = date(data.dateSeen);
  _introSeenUntil = date(data.lastSeenIntro);
  _joinedWindow = {date(data.windowStart), date(data.windowEnd)};
  // Who joined before windows were saved keeps the calendar's.
  if (joinedEver() && !IsSet(_joinedWindow.start))
    _joinedWindow = InUtc(_schedule.GetWindowForDate(TrustedTime::UTCToLocal(_joinDate)));
  newlyActive = data.newlyActive;
  _withinActiveInstance = data.withinActiveInstance;
  _withinAvailabilityWindow = data.withinAvailabilityWindow;
  inGame = data.inGame;
  _joinCountCurrentWindow = data.joinCountCurrentWindow;
  _initialLeague = data.initialLeague;
}

void LiveOp::Save() {
  PlayerProfile::Instance().liveOpData().Set(_saveId, GenerateLOData());
}

void LiveOp::Load() {
  enabled = false;
  auto& saved = PlayerProfile::Instance().liveOpData();
  if (const std::string json = saved.Get(_saveId); !LoadLiveOpData(json)) {
    Log::Error(Format("[LiveOp-{}] Its progress cannot be read and begins anew. The text is kept: {}",
                      _saveId, json));
    saved.Set(_saveId + ".unreadable", json);
    LoadLiveOpData("{}");
  }
  CheckEnabled();
  SimulateTimeAway();
}

void LiveOp::CheckEnabled() {
  enabled = RemoteConfigsLoader::LiveOpRemoteConfig.IsEnabled(_remoteConfig);
}

// --------------------------------------------------------------------------------------------- rewards

std::vector<Reward> LiveOp::rewards() const {
  if (Config() && Config()->RewardsEnabled()) return Config()->Config()->Rewards();
  std::vector<Reward> own;
  for (const std::string& id : _rewards) own.emplace_back(RewardType::Load(id), 1);
  return own;
}

Reward LiveOp::GetReward(int index) const {
  const std::vector<Reward> all = rewards();
  const auto place = static_cast<size_t>(index);
  return index >= 0 && place < all.size() ? RewardPanel::CreateRewardClone(all[place]) : Reward();
}

void LiveOp::SyncReward() {
  if (!joinedCurrentInstance() && !unreadResults()) _initialLeague = LeagueOfNow();
}

}  // namespace quillmoor
