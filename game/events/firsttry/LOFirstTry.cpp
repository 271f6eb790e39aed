#include "game/events/firsttry/LOFirstTry.h"

#include <algorithm>

#include "engine/Random.h"
#include "game/core/scores/PlayerSimulator.h"
#include "game/data/BaseDataStorage.h"
#include "game/data/PlayerProfile.h"
#include "game/data/config/RemoteConfigsLoader.h"
#include "game/events/EventPrizes.h"
#include "game/events/LiveOpBadge.h"
#include "game/events/LiveOpManager.h"
#include "game/events/firsttry/LOPopupFirstTry.h"
#include "game/levels/LevelLoader.h"
#include "game/ui/rewards/RewardPanel.h"
#include "game/ui/widgets/WidgetController.h"
#include "services/publisher/Tidewell.h"

namespace quillmoor {

using namespace engine;
using services::Tidewell;

COMPONENT(LOFirstTry, LiveOp, pointsPerLevel, opponentCount, multipliersByStreak, oppBaseRate,
          oppRateAdjustInterval, oppRateRange, oppRateDistribution, oppRateDistrPresim)

namespace {

/// Whatever happened before the player joined, the next level is a first try.
void ForgetLosses() {
  LevelLosses losses(LevelLosses::Book::Soft);
  losses.Load();
  losses.ClearLosses();
  losses.Save();
}

bool IsFirstTry() {
  const Ref<LevelLoader> level = LevelLoader::Instance();
  return !level || level->lossesSoft.total() == 0;
}

}  // namespace

const FirstTryRemoteConfig& LOFirstTry::Settings() {
  return RemoteConfigsLoader::FirstTryRemoteConfig;
}

const LiveOpRewardRemoteConfig* LOFirstTry::Config() const {
  return &Settings();
}

int LOFirstTry::GetMinLevel() const {
  return RemoteConfigsLoader::LiveOpRemoteConfig.firstTryMinLevel;
}

bool LOFirstTry::IsWaitingForItsLevel() {
  const LOFirstTry* event = LiveOpManager::GetActive<LOFirstTry>();
  return event && !event->eventPlayed;
}

int LOFirstTry::GetCollectCount() const {
  return joinedCurrentInstance() ? recentlyGainedScore : 0;
}

void LOFirstTry::MarkCollected() {
  recentlyGainedScore = 0;
  Save();
}

// --------------------------------------------------------------------------------------------- the points

int LOFirstTry::scoreMultiplier() const {
  if (multipliersByStreak.empty()) return 1;
  const int last = static_cast<int>(multipliersByStreak.size()) - 1;
  return multipliersByStreak[static_cast<size_t>(std::clamp(_winStreak, 0, last))];
}

void LOFirstTry::ReportWin(bool wasLevelHard) {
  LiveOp::ReportWin(wasLevelHard);
  if (!active() || players.empty()) return;
  eventPlayed = true;
  IsFirstTry() ? Score() : LoseStreak();
}

void LOFirstTry::Score() {
  recentlyGainedScore = PointsOfNextLevel();
  players.front().score += recentlyGainedScore;
  ++_winStreak;
}

void LOFirstTry::LoseStreak() {
  recentlyLostMultiplier = scoreMultiplier();
  recentlyLostWinStreak = std::exchange(_winStreak, 0);
  recentlyGainedScore = 0;
}

void LOFirstTry::ReportLoss() {
  LiveOp::ReportLoss();
  if (!active() || players.empty()) return;
  eventPlayed = true;
  LoseStreak();
}

void LOFirstTry::ReportContinue() {
  LiveOp::ReportContinue();
  if (!active()) return;
  recentlyLostMultiplier = 0;
  _winStreak = recentlyLostWinStreak;
}

// ------------------------------------------------------------------------------------------------ the race

void LOFirstTry::StartEventInstance() {
  // Nobody loses a prize because its results were never opened.
  PayPrize();
  LiveOp::StartEventInstance();
  _winStreak = recentlyGainedScore = recentlyLostMultiplier = recentlyLostWinStreak = 0;
  eventPlayed = _isPrizePaid = false;
  _placeFinished = 0;
  MakePlayers();
  ForgetLosses();
  Tidewell::TrackCustomEvent("LOFirstTryStart", {{"instance_id", instanceId()}});
}

void LOFirstTry::MakePlayers() {
  const float league =
      Settings().applyLeaguesModifiers
          ? GetParamByLeague(initialLeague(), Settings().botDifficultyLeaguesMultipliers, 1.0f)
          : 1;
  players.assign(1, {});
  players.front().BecomePrimary();
  for (int i = 0; i < opponentCount; ++i) {
    Player& opponent = players.emplace_back();
    opponent.BecomeOpponent();
    const float share = static_cast<float>(i) / static_cast<float>(opponentCount);
    opponent.rate = league * oppAdjustedRate * oppRateDistribution.At(share);
    opponent.luck = Random::Number(0, 1);
  }
}

void LOFirstTry::Simulate(const DateTime& from, const DateTime& to, bool initial, bool) {
  for (size_t i = 1; i < players.size(); ++i) {
    Player& opponent = players[i];
    if (initial) {
      const float share = static_cast<float>(i - 1) / static_cast<float>(opponentCount);
      opponent.headStart = PlayerSimulator::Simulate(0, oppAdjustedRate * oppRateDistrPresim.At(share),
                                                     joinDate() - from, opponent.luck);
    }
    // Counted from the start, so that many short visits bring as much as one long absence.
    opponent.score = std::max(opponent.score, PlayerSimulator::Simulate(opponent.headStart, opponent.rate,
                                                                        to - joinDate(), opponent.luck));
  }
}

int LOFirstTry::CalculatePlacement() const {
  if (players.empty()) return 1;
  const int own = players.front().score;
  return 1 + static_cast<int>(
                 std::ranges::count_if(players, [own](const Player& player) { return player.score > own; }));
}

void LOFirstTry::FinishEventInstance(FinishReason reason) {
  _placeFinished = CalculatePlacement();
  AdjustOpponentBaseRate(_placeFinished);
  Tidewell::TrackCustomEvent("LOFirstTryEnd", {{"instance_id", instanceId()}, {"place", _placeFinished}});
  LiveOp::FinishEventInstance(reason);
}

/// Who was among the first meets faster ones the next time.
void LOFirstTry::AdjustOpponentBaseRate(int place) {
  const float step = place == 1    ? 1
                     : place == 2  ? 0.66f
                     : place == 3  ? 0.33f
                     : place <= 10 ? -0.33f
                     : place <= 25 ? -0.66f
                                   : -1;
  oppAdjustedRate = oppRateRange.Clamp(oppAdjustedRate + step * oppRateAdjustInterval);
}

// ------------------------------------------------------------------------------------------------ prizes

Reward LOFirstTry::GetReward(int index) const {
  const Reward reward = LiveOp::GetReward(index);
  const FirstTryRemoteConfig& config = Settings();
  if (!config.applyLeaguesModifiers || !reward.type) return reward;
  const std::vector<const std::vector<int>*> byLeague{
      &config.coinRewardsByLeagueBronze, &config.coinRewardsByLeagueSilver,
      &config.coinRewardsByLeagueGold,   &config.coinRewardsByLeagueEmerald,
      &config.coinRewardsByLeagueRuby,   &config.coinRewardsByLeagueDiamond};
  const std::vector<int>& coins = *GetParamByLeague(initialLeague(), byLeague, &config.coinRewards);
  const auto place = static_cast<size_t>(index);
  return place < coins.size() ? EventPrizes::WithCoins(reward, coins[place]) : reward;
}

Reward LOFirstTry::PayPrize() {
  if (_isPrizePaid || _placeFinished < 1) return {};
  const Reward prize = GetReward(_placeFinished - 1);
  if (!prize.type) return {};
  _isPrizePaid = true;
  RewardPanel::Instance()->ApplyRewardWithAnalytics(prize, PlacementType::LiveOp_FirstTry);
  Save();
  BaseDataStorage::WriteQueuedAtOnce();
  return prize;
}

// ------------------------------------------------------------------------------------ what the player sees

LeaderEntries LOFirstTry::Leaders() const {
  LeaderEntries entries;
  for (const Player& player : players) {
    const auto data = entries.emplace_back(std::make_shared<LeaderData>());
    player.Fill(*data);
    data->scoreOld = player.scoreOld;
    data->scoreNew = player.score;
  }
  LeaderData::AssignRanks(entries);
  for (const auto& data : entries) {
    data->rewardOld = GetReward(data->rank0Old);
    data->rewardNew = GetReward(data->rank0New);
  }
  return entries;
}

void LOFirstTry::DrawProgressPopup(LiveOpPopup& popup) {
  DrawPopup(popup);
  const bool isOver = unreadResults();
  if (isOver) Tidewell::TrackCustomEvent("LOFirstTryResults", {{"instance_id", instanceId()}});
  // All is booked before it is shown.
  const FirstTryShow race{.leaders = Leaders(),
                          .winStreak = _winStreak,
                          .isOver = isOver,
                          .place = CalculatePlacement(),
                          .prize = PayPrize()};
  for (Player& player : players) player.scoreOld = player.score;
  recentlyGainedScore = 0;
  MarkPopupSeen(false);
  auto* const view = dynamic_cast<LOPopupFirstTry*>(&popup);
  if (view && !players.empty()) view->ShowRace(race);
}

void LOFirstTry::DrawBadge(LiveOpBadge& badge) {
  LiveOp::DrawBadge(badge);
  if (badge.Widget()->IsAnticipationActive()) return;
  if (!joinedCurrentInstance() && !unreadResults()) return badge.ShowStart();
  badge.ShowPlace(0, CalculatePlacement());
  TryShowMultiplier(badge);
}

void LOFirstTry::TryShowMultiplier(LiveOpBadge& badge) {
  // Points that still fly come first.
  if (recentlyGainedScore != 0 || scoreMultiplier() == _lastMultiplierShown) return;
  _lastMultiplierShown = scoreMultiplier();
  badge.Widget()->ShowAndHideMultiplier(static_cast<float>(_lastMultiplierShown), 3);
}

// ----------------------------------------------------------------------------------------- what is saved

std::string LOFirstTry::GenerateLOData() const {
  FirstTryLiveOpData data;
  Fill(data);
  data.winStreak = _winStreak;
  data.baseRateAdjusted = oppAdjustedRate;
  data.recentlyGainedScore = recentlyGainedScore;
  data.opponents = players;
  data.eventPlayed = eventPlayed;
  data.placeFinished = _placeFinished;
  data.isPrizePaid = _isPrizePaid;
  return ToJson(data);
}

bool LOFirstTry::LoadLiveOpData(const std::string& json) {
  FirstTryLiveOpData data;
  if (!FromJson(json, data)) return false;
  Take(data);
  _winStreak = data.winStreak;
  oppAdjustedRate = oppRateRange.Clamp(data.baseRateAdjusted == 0 ? oppBaseRate : data.baseRateAdjusted);
  recentlyGainedScore = data.recentlyGainedScore;
  players = std::move(data.opponents);
  eventPlayed = data.eventPlayed;
  _placeFinished = data.placeFinished;
  _isPrizePaid = data.isPrizePaid;
  if (players.empty() && joinedEver()) MakePlayers();
  return true;
}

}  // namespace quillmoor
