#include "game/events/bombrace/LOBombRace.h"

#include <algorithm>
#include <cmath>

#include "engine/ui/Label.h"
#include "game/core/TrustedTime.h"
#include "game/core/localization/Localization.h"
#include "game/data/BaseDataStorage.h"
#include "game/data/config/RemoteConfigsLoader.h"
#include "game/events/EventPrizes.h"
#include "game/events/bombrace/BombRaceShow.h"
#include "game/events/bombrace/LOBombRaceBadge.h"
#include "game/events/bombrace/LOPopupBombRace.h"
#include "game/meta/island/DioramaManager.h"
#include "game/meta/missions/MissionObjectivesController.h"
#include "game/ui/rewards/RewardPanel.h"
#include "game/ui/widgets/WidgetController.h"
#include "services/publisher/Tidewell.h"

namespace quillmoor {

using namespace engine;
using services::Tidewell;

COMPONENT(LOBombRace, LiveOp, missionsCollectImage, opponentBaseScoreInterval, opponentBaseScoreChance,
          opponentBaseRate, streakMultipliers)

namespace {

const BombRaceRemoteConfig& Settings() {
  return RemoteConfigsLoader::BombRaceRemoteConfig;
}

}  // namespace

const LiveOpRewardRemoteConfig* LOBombRace::Config() const {
  return &Settings();
}

int LOBombRace::GetMinLevel() const {
  return RemoteConfigsLoader::LiveOpRemoteConfig.bombRaceMinLevel;
}

const std::string& LOBombRace::collectIcon() const {
  return MissionObjectivesController::IsEnabled() ? missionsCollectImage : LiveOp::collectIcon();
}

float LOBombRace::NormalizeEventScore(int eventScore, int scoreToWin) {
  return std::clamp(static_cast<float>(eventScore) / static_cast<float>(std::max(scoreToWin, 1)), -1.0f,
                    1.0f);
}

float LOBombRace::GetMultiplier(int winstreak) const {
  const auto last = static_cast<int>(streakMultipliers.size()) - 1;
  return last < 0 ? 1 : streakMultipliers[static_cast<size_t>(std::clamp(winstreak, 0, last))];
}

// ---------------------------------------------------------------------------------------------- the race

void LOBombRace::StartEventInstance() {
  // Nobody loses a prize because its results were never opened.
  PayPrize();
  LiveOp::StartEventInstance();
  const BombRaceRemoteConfig& config = Settings();
  scoreToWin = config.applyLeaguesModifiers
                   ? GetParamByLeague(initialLeague(), config.scoreToWinByLeague, config.scoreToWinDefault)
                   : config.scoreToWinDefault;
  actionHistory.clear();
  lastViewedActionIndex = -1;
  winStreak = recentlyLostWinStreak = _lastGain = 0;
  players.assign(2, {});
  players[0].BecomePrimary();
  players[1].BecomeOpponent();
  Tidewell::TrackCustomEvent("LOBombRaceStart", {{"instance_id", instanceId()}});
}

void LOBombRace::AddScore(int amount, bool player, bool addToLastScore) {
  if (amount <= 0 || players.size() < 2 || !IsUndecided()) return;
  const int before = eventScore();
  players[player ? 0 : 1].score += amount;
  if (!addToLastScore || actionHistory.empty() || actionHistory.back().isPlayer != player)
    actionHistory.push_back({.oldEventScore = before, .isPlayer = player});
  BombRaceEventAction& push = actionHistory.back();
  push.scoreIncrease += amount;
  push.newEventScore = eventScore();
  push.gameOver = player ? eventScore() >= scoreToWin : eventScore() <= -scoreToWin;
  if (std::abs(eventScore()) >= scoreToWin) FlagEarlyFinish();
}

void LOBombRace::ReportWin(bool wasLevelHard) {
  LiveOp::ReportWin(wasLevelHard);
  if (!IsRacing()) return;
  const int blocks = MissionObjectivesController::IsEnabled() ? DioramaManager::BlockAmmoForEvents()
                                                              : DioramaManager::BlockAmmo();
  _lastGain = static_cast<int>(GetMultiplier(winStreak) * static_cast<float>(blocks));
  _isCollected = false;
  winStreak = std::clamp(winStreak + 1, 0, static_cast<int>(streakMultipliers.size()) - 1);
  AddScore(_lastGain, true, false);
  Save();
}

void LOBombRace::ReportLoss() {
  LiveOp::ReportLoss();
  if (!IsRacing()) return;
  recentlyLostWinStreak = std::exchange(winStreak, 0);
  Save();
}

void LOBombRace::ReportContinue() {
  LiveOp::ReportContinue();
  if (!IsRacing() || recentlyLostWinStreak <= 0) return;
  winStreak = std::exchange(recentlyLostWinStreak, 0);
  Save();
}

void LOBombRace::MultiplyReward(float multiplier) {
  const int extra = static_cast<int>(std::ceil(static_cast<float>(_lastGain) * multiplier)) - _lastGain;
  if (extra <= 0 || !IsRacing()) return;
  _lastGain += extra;
  AddScore(extra, true, true);
  Save();
}

void LOBombRace::MarkCollected() {
  if (std::exchange(_isCollected, true)) return;
  Save();
}

// ------------------------------------------------------------------------------------------- the opponent

int LOBombRace::GetIntervalsFromTimespan(TimeSpan time) const {
  return static_cast<int>(time.TotalMinutes() / opponentBaseScoreInterval);
}

bool LOBombRace::IsOpponentDue() const {
  return IsRacing() && players.size() == 2 &&
         GetIntervalsFromTimespan(TrustedTime::datetimeUTC() - players[1].lastScoredTime.dateTimeUTC()) >= 1;
}

int LOBombRace::GetRandomScoreFromIntervals(int intervals) {
  int sum = 0;
  for (int i = 0; i < intervals; ++i) {
    const int blocks = static_cast<int>(std::nearbyint(opponentBaseRate.random()));
    const bool scores = Random::Number(0, 1) < opponentBaseScoreChance;
    if (_totalIntervals++ < 1 || scores) sum += blocks;
  }
  return sum;
}

void LOBombRace::Simulate(const DateTime&, const DateTime& to, bool, bool) {
  if (players.size() < 2) return;
  Player& opponent = players[1];
  const int intervals = GetIntervalsFromTimespan(to - opponent.lastScoredTime.dateTimeUTC());
  if (intervals < 1) return;
  const float league =
      Settings().applyLeaguesModifiers
          ? GetParamByLeague(initialLeague(), Settings().botDifficultyLeaguesMultipliers, 1.0f)
          : 1;
  // Whoever wins in a row meets a better one.
  const float effort = 1 + 0.3f * (GetMultiplier(winStreak) - 1);
  const auto blocks = static_cast<float>(GetRandomScoreFromIntervals(intervals));
  AddScore(static_cast<int>(league * (effort * blocks)), false, false);
  opponent.lastScoredTime = TrustedTime::datetimeUTC();
}

// ------------------------------------------------------------------------------------------------ its end

void LOBombRace::FinishEventInstance(FinishReason reason) {
  _isPrizeDue = true;
  LiveOp::FinishEventInstance(reason);
  Tidewell::TrackCustomEvent("LOBombRaceEnd", {{"instance_id", instanceId()},
                                               {"win", IsAhead()},
                                               {"num_blocks_player", playerScore()},
                                               {"num_blocks_opponent", opponentScore()}});
}

Reward LOBombRace::GetReward(int index) const {
  const Reward reward = index == 0 ? LiveOp::GetReward(0) : Reward();
  const int coins = Settings().applyLeaguesModifiers
                        ? GetParamByLeague(initialLeague(), Settings().coinRewardByLeague, -1)
                        : -1;
  return coins > 0 ? EventPrizes::WithCoins(reward, coins) : reward;
}

Reward LOBombRace::PayPrize() {
  if (!std::exchange(_isPrizeDue, false)) return {};
  const Reward prize = IsAhead() ? GetReward(0) : Reward();
  if (prize.type) RewardPanel::Instance()->ApplyRewardWithAnalytics(prize, PlacementType::LiveOp_BombRace);
  Save();
  BaseDataStorage::WriteQueuedAtOnce();
  return prize;
}

// ------------------------------------------------------------------------------------ what the player sees

void LOBombRace::DrawProgressPopup(LiveOpPopup& popup) {
  DrawPopup(popup);
  auto* const bridge = dynamic_cast<LOPopupBombRace*>(&popup);
  if (players.size() < 2 || !bridge) return MarkPopupSeen(false);
  if (unreadResults()) Tidewell::TrackCustomEvent("LOBombRaceResults", {{"instance_id", instanceId()}});
  // All is booked before it is shown, and the show has a race of its own: a new one may begin meanwhile.
  const BombRaceShow race{.player = players[0],
                          .opponent = players[1],
                          .news = {actionHistory.begin() + (lastViewedActionIndex + 1), actionHistory.end()},
                          .scoreToWin = scoreToWin,
                          .gap = eventScore(),
                          .winStreak = winStreak,
                          .multiplier = GetMultiplier(winStreak),
                          .isNew = newlyActive,
                          .isOver = _isPrizeDue,
                          .prize = PayPrize()};
  lastViewedActionIndex = static_cast<int>(actionHistory.size()) - 1;
  MarkPopupSeen(false);
  bridge->ShowRace(race);
}

void LOBombRace::DrawBadge(LiveOpBadge& badge) {
  LiveOp::DrawBadge(badge);
  WidgetController& widget = *badge.Widget();
  if (widget.IsAnticipationActive()) return;
  if (joinedCurrentInstance() || unreadResults()) {
    const auto* const own = dynamic_cast<const LOBombRaceBadge*>(&badge);
    own ? widget.SetStatusIcon(IsAhead() ? own->BombRaceIconWinning() : own->BombRaceIconLosing())
        : widget.DisableStatus();
    widget.SetButton(false);
    return TryShowMultiplier(badge);
  }
  widget.DisableStatus();
  widget.SetTimer(false);
  widget.SetButton(true, Localization::GetTranslation("Generic.Start"));
}

void LOBombRace::TryShowMultiplier(LiveOpBadge& badge) {
  // The last level's blocks fly in first.
  const float multiplier = GetMultiplier(winStreak);
  if (!_isCollected || multiplier == _lastMultiplierShown) return;
  _lastMultiplierShown = multiplier;
  badge.Widget()->ShowAndHideMultiplier(multiplier, 3);
}

// ----------------------------------------------------------------------------------------- what is saved

std::string LOBombRace::GenerateLOData() const {
  BombRaceLiveOpData data;
  Fill(data);
  data.scoreToWin = scoreToWin;
  data.players = players;
  data.actionHistory = actionHistory;
  data.lastViewedActionIndex = lastViewedActionIndex;
  data.lastGain = _lastGain;
  data.winStreak = winStreak;
  data.isPrizeDue = _isPrizeDue;
  data.collected = _isCollected;
  return ToJson(data);
}

bool LOBombRace::LoadLiveOpData(const std::string& json) {
  BombRaceLiveOpData data;
  if (!FromJson(json, data)) return false;
  Take(data);
  scoreToWin = data.scoreToWin > 0 ? data.scoreToWin : Settings().scoreToWinDefault;
  players = std::move(data.players);
  actionHistory = std::move(data.actionHistory);
  const auto last = static_cast<int>(actionHistory.size()) - 1;
  lastViewedActionIndex = std::clamp(data.lastViewedActionIndex, -1, last);
  _lastGain = data.lastGain;
  winStreak = data.winStreak;
  _isPrizeDue = data.isPrizeDue;
  _isCollected = data.collected;
  return true;
}

}  // namespace quillmoor
