#include "game/events/streakrace/LOStreakRace.h"

#include <algorithm>
#include <array>

#include "engine/Random.h"
#include "engine/ui/Label.h"
#include "game/core/CollectionExtensions.h"
#include "game/core/scores/PlayerSimulator.h"
#include "game/data/BaseDataStorage.h"
#include "game/data/config/RemoteConfigsLoader.h"
#include "game/events/EventPrizes.h"
#include "game/events/LiveOpBadge.h"
#include "game/events/streakrace/LOPopupStreakRace.h"
#include "game/events/streakrace/StreakRaceShow.h"
#include "game/ui/rewards/RewardPanel.h"
#include "game/ui/rewards/RewardPreview.h"
#include "game/ui/widgets/WidgetController.h"
#include "services/publisher/Tidewell.h"

namespace quillmoor {

using namespace engine;
using services::Tidewell;

COMPONENT(LOStreakRace, LiveOp, opponentCount, difficultyDefault, difficultyIncrementWin,
          difficultyIncrementLose, difficultyRange, difficultyDistribution, _oldPreview)

namespace {

std::string Numeral(int stage) {
  constexpr std::array kNumerals = {" I", " II", " III"};
  return stage >= 0 && stage < std::ssize(kNumerals) ? kNumerals[static_cast<size_t>(stage)] : "";
}

}  // namespace

const StreakRaceRemoteConfig& LOStreakRace::Settings() {
  return RemoteConfigsLoader::StreakRaceRemoteConfig;
}

const LiveOpRewardRemoteConfig* LOStreakRace::Config() const {
  return &Settings();
}

std::string LOStreakRace::preview() const {
  return Settings().newVisuals ? LiveOp::preview() : _oldPreview;
}

int LOStreakRace::GetMinLevel() const {
  return RemoteConfigsLoader::LiveOpRemoteConfig.streakRaceMinLevel;
}

int LOStreakRace::GetStreakTarget(int stageIndex) const {
  const std::vector<int>& targets =
      streaksToWinByStage.empty() ? Settings().streaksToWinByStageDefault : streaksToWinByStage;
  if (targets.empty()) return 1;
  return targets[static_cast<size_t>(std::clamp(stageIndex, 0, static_cast<int>(targets.size()) - 1))];
}

int LOStreakRace::shownStage() const {
  if (unreadResults()) return stagePrevious;
  return joinedCurrentWindow() ? stage : 0;
}

std::string LOStreakRace::GetTitle(int stageIndex) const {
  return displayName() + Numeral(stageIndex);
}

int LOStreakRace::GetCollectCount() const {
  return active() || unreadResults() ? std::max(winStreak() - collectedStreak, 0) : 0;
}

void LOStreakRace::MarkCollected() {
  collectedStreak = winStreak();
  Save();
}

// ------------------------------------------------------------------------------------------------ the race

std::vector<int> LOStreakRace::TargetsOfNextRace() const {
  const StreakRaceRemoteConfig& config = Settings();
  if (!config.applyLeaguesModifiers) return config.streaksToWinByStageDefault;
  const std::vector<const std::vector<int>*> byLeague{
      &config.streaksToWinByLeagueBronze, &config.streaksToWinByLeagueSilver,
      &config.streaksToWinByLeagueGold,   &config.streaksToWinByLeagueEmerald,
      &config.streaksToWinByLeagueRuby,   &config.streaksToWinByLeagueDiamond};
  return *GetParamByLeague(initialLeague(), byLeague, &config.streaksToWinByStageDefault);
}

void LOStreakRace::StartEventInstance() {
  // Nobody loses a prize because its results were never opened.
  PayPrize();
  LiveOp::StartEventInstance();
  if (joinCountCurrentWindow() == 1) stage = stagePrevious = 0;
  streaksToWinByStage = TargetsOfNextRace();
  collectedStreak = recentlyLostStreak = 0;
  opponentWon = false;
  MakePlayers();
  Tidewell::TrackCustomEvent(Format("LOStreakRaceStart{}", stage), {{"instance_id", instanceId()}});
}

void LOStreakRace::MakePlayers() {
  const float league =
      Settings().applyLeaguesModifiers
          ? GetParamByLeague(initialLeague(), Settings().botDifficultyLeaguesMultipliers, 1.0f)
          : 1;
  std::vector<float> factors;
  for (int i = 0; i < opponentCount; ++i)
    factors.push_back(difficultyDistribution.At(static_cast<float>(i) /
                                                static_cast<float>(std::max(1, opponentCount - 1))));
  CollectionExtensions::Shuffle(factors);
  players.assign(1, {});
  players.front().BecomePrimary();
  for (const float factor : factors) {
    Player& opponent = players.emplace_back();
    opponent.BecomeOpponent();
    opponent.rate = league * factor * difficulty;
    opponent.luck = Random::Number(0, 1);
  }
}

void LOStreakRace::Simulate(const DateTime&, const DateTime& to, bool, bool) {
  for (Player& player : players) {
    // Counted from the start, so that many short visits bring as much as one long absence.
    if (player.simulate)
      player.streak =
          std::max(player.streak, PlayerSimulator::Simulate(0, player.rate, to - joinDate(), player.luck));
  }
  Decide();
}

void LOStreakRace::Decide() {
  const int target = GetStreakTarget(stage);
  if (std::ranges::none_of(players, [target](const Player& player) { return player.streak >= target; }))
    return;
  // The player is ahead of who comes at the same moment.
  opponentWon |= winStreak() < target;
  FlagEarlyFinish();
}

void LOStreakRace::ReportWin(bool wasLevelHard) {
  LiveOp::ReportWin(wasLevelHard);
  if (!active() || players.empty() || opponentWon || winStreak() >= GetStreakTarget(stage)) return;
  ++players.front().streak;
  recentlyLostStreak = 0;
  // It is won now: its time may be over when the player comes to the menu.
  if (winStreak() >= GetStreakTarget(stage)) {
    Decide();
    SimulateTimeAway();
  }
}

void LOStreakRace::ReportLoss() {
  LiveOp::ReportLoss();
  if (players.empty() || winStreak() >= GetStreakTarget(stage)) return;
  recentlyLostStreak = std::exchange(players.front().streak, 0);
}

void LOStreakRace::ReportContinue() {
  LiveOp::ReportContinue();
  if (active() && !players.empty() && recentlyLostStreak > 0) players.front().streak = recentlyLostStreak;
}

void LOStreakRace::FinishEventInstance(FinishReason reason) {
  const bool hasWon = HasPlayerWon(stage);
  Tidewell::TrackCustomEvent(Format("LOStreakRaceEnd{}", stage),
                             {{"instance_id", instanceId()}, {"won", hasWon}});
  difficulty =
      difficultyRange.Clamp(difficulty + (hasWon ? difficultyIncrementWin : difficultyIncrementLose));
  stagePrevious = stage;
  _unpaidStage = hasWon ? stage : -1;
  if (hasWon) stage = std::clamp(stage + 1, 0, std::max(0, static_cast<int>(streaksToWinByStage.size()) - 1));
  LiveOp::FinishEventInstance(reason);
}

int LOStreakRace::CalculatePlayerRank() const {
  const int own = winStreak();
  return 1 + static_cast<int>(
                 std::ranges::count_if(players, [own](const Player& player) { return player.streak > own; }));
}

// ------------------------------------------------------------------------------------------------ prizes

Reward LOStreakRace::GetReward(int stageIndex) const {
  constexpr int kStages = 3;
  Reward reward = LiveOp::GetReward(stageIndex);
  if (!reward.type || stageIndex >= kStages) return reward;
  const StreakRaceRemoteConfig& config = Settings();
  if (config.applyLeaguesModifiers) {
    const std::vector<int>* const byLeague[] = {&config.streak1RewardByLeague, &config.streak2RewardByLeague,
                                                &config.streak3RewardByLeague};
    const int others[] = {config.streak1Reward, config.streak2Reward, config.streak3Reward};
    reward = EventPrizes::WithCoins(
        reward, GetParamByLeague(initialLeague(), *byLeague[stageIndex], others[stageIndex]));
  }
  return EventPrizes::WithTrophies(reward, 5 * (stageIndex + 1));
}

Reward LOStreakRace::PayPrize() {
  if (_unpaidStage < 0) return {};
  const Reward prize = GetReward(std::exchange(_unpaidStage, -1));
  if (!prize.type) return {};
  RewardPanel::Instance()->ApplyRewardWithAnalytics(prize, PlacementType::LiveOp_StreakRace);
  Save();
  BaseDataStorage::WriteQueuedAtOnce();
  return prize;
}

// ------------------------------------------------------------------------------------ what the player sees

void LOStreakRace::DrawPopup(LiveOpPopup& popup) {
  LiveOp::DrawPopup(popup);
  const int shown = shownStage();
  popup.lblTitle->SetText(GetTitle(shown));
  if (!popup.rewardPreviews.empty() && popup.rewardPreviews.front()) {
    if (const Reward prize = GetReward(shown); prize.type) popup.rewardPreviews.front()->Set(prize);
  }
  if (popup.lblDescription) popup.lblDescription->SetText(Format(Text(_description), GetStreakTarget(shown)));
  if (popup.lblIntroDescription)
    popup.lblIntroDescription->SetText(Format(Text(_introDescription), Numeral(shown)));
}

void LOStreakRace::DrawProgressPopup(LiveOpPopup& popup) {
  DrawPopup(popup);
  const bool isOver = unreadResults();
  const int shown = isOver ? stagePrevious : stage;
  if (isOver)
    Tidewell::TrackCustomEvent(Format("LOStreakRaceResults{}", shown), {{"instance_id", instanceId()}});
  // All is booked before it is shown, and the show has a race of its own: a new one may begin meanwhile.
  const StreakRaceShow race{.players = players,
                            .stage = shown,
                            .target = GetStreakTarget(shown),
                            .isNew = newlyActive,
                            .isOver = isOver,
                            .hasPlayerWon = HasPlayerWon(shown),
                            .hasOpponentWon = opponentWon,
                            .offersNext = isOver && CanRejoinAtOnce(),
                            .prize = PayPrize()};
  for (Player& player : players) player.lastSeenStreak = player.streak;
  MarkPopupSeen(false);
  auto* const view = dynamic_cast<LOPopupStreakRace*>(&popup);
  if (view && !players.empty()) view->ShowRace(race);
}

void LOStreakRace::DrawBadge(LiveOpBadge& badge) {
  LiveOp::DrawBadge(badge);
  if (badge.Widget()->IsAnticipationActive()) return;
  if (!joinedCurrentInstance() && !unreadResults()) {
    badge.ShowStart();
  } else {
    badge.ShowPlace(shownStage() + 1, CalculatePlayerRank(), CalculatePlayerRank() == 1);
  }
  if (winStreak() >= collectedStreak) return;
  collectedStreak = 0;
  Save();
}

// ----------------------------------------------------------------------------------------- what is saved

std::string LOStreakRace::GenerateLOData() const {
  StreakRaceLiveOpData data;
  Fill(data);
  data.streaksToWinByStage = streaksToWinByStage;
  data.stage = stage;
  data.stagePrevious = stagePrevious;
  data.collectedStreak = collectedStreak;
  data.difficulty = difficulty;
  data.opponentWon = opponentWon;
  data.unpaidStage = _unpaidStage;
  data.opponents = players;
  return ToJson(data);
}

bool LOStreakRace::LoadLiveOpData(const std::string& json) {
  StreakRaceLiveOpData data;
  if (!FromJson(json, data)) return false;
  Take(data);
  streaksToWinByStage = std::move(data.streaksToWinByStage);
  stage = data.stage;
  stagePrevious = data.stagePrevious;
  collectedStreak = data.collectedStreak;
  difficulty = data.difficulty == 0 ? difficultyDefault : data.difficulty;
  opponentWon = data.opponentWon;
  _unpaidStage = data.unpaidStage;
  players = std::move(data.opponents);
  return true;
}

}  // namespace quillmoor
