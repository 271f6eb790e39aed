#include "game/events/blockrace/LOBlockRace.h"

#include <algorithm>
#include <cmath>

#include "engine/Random.h"
#include "engine/ui/Label.h"
#include "game/core/localization/Localization.h"
#include "game/core/scores/PlayerSimulator.h"
#include "game/data/BaseDataStorage.h"
#include "game/data/PlayerProfile.h"
#include "game/data/config/RemoteConfigsLoader.h"
#include "game/events/EventPrizes.h"
#include "game/events/LiveOpBadge.h"
#include "game/events/blockrace/BlockRaceShow.h"
#include "game/events/blockrace/LOPopupBlockRace.h"
#include "game/ui/rewards/RewardPanel.h"
#include "game/ui/widgets/WidgetController.h"
#include "services/publisher/Tidewell.h"

namespace quillmoor {

using namespace engine;
using services::Tidewell;

COMPONENT(LOBlockRace, LiveOp, playerCount, oppBaseRate, oppRateAdjustInterval, oppRateRange,
          oppRateDistribution, _oldPreview)

namespace {

constexpr int kPlaces = 3;

int PlayerLevel() {
  return PlayerProfile::Instance().levelData().levelNum + 1;
}

}  // namespace

const BlockRaceRemoteConfig& LOBlockRace::Settings() {
  return RemoteConfigsLoader::BlockRaceRemoteConfig;
}

const LiveOpRewardRemoteConfig* LOBlockRace::Config() const {
  return &Settings();
}

std::string LOBlockRace::preview() const {
  return Settings().newVisuals ? LiveOp::preview() : _oldPreview;
}

int LOBlockRace::GetMinLevel() const {
  return RemoteConfigsLoader::LiveOpRemoteConfig.blockRaceMinLevel;
}

int LOBlockRace::levelCurrent() const {
  return levelFinal > 0 ? levelFinal : PlayerLevel();
}

int LOBlockRace::GetCollectCount() const {
  return active() && levelStart != 0 ? levelCurrent() - levelCollected : 0;
}

void LOBlockRace::MarkCollected() {
  levelCollected = levelCurrent();
  Save();
}

// ---------------------------------------------------------------------------------------------- the race

int LOBlockRace::LevelsOfNextRace() const {
  if (!Settings().applyLeaguesModifiers) return Settings().levelsToWinDefault;
  return GetParamByLeague(initialLeague(), Settings().levelsToWinByLeague, Settings().levelsToWinDefault);
}

void LOBlockRace::StartEventInstance() {
  // Nobody loses a prize because its results were never opened.
  PayPrize();
  LiveOp::StartEventInstance();
  levelsToWin = LevelsOfNextRace();
  levelFinal = 0;
  levelStart = levelCollected = levelCurrent();
  levelTarget = levelStart + levelsToWin - 1;
  _isPrizePaid = false;
  MakePlayers();
  Tidewell::TrackCustomEvent("LORaceStart", {{"instance_id", instanceId()}});
}

void LOBlockRace::MakePlayers() {
  const float league =
      Settings().applyLeaguesModifiers
          ? GetParamByLeague(initialLeague(), Settings().botDifficultyLeaguesMultipliers, 1.0f)
          : 1;
  players.assign(static_cast<size_t>(std::max(1, playerCount)), {});
  const size_t opponents = players.size() - 1;
  for (size_t i = 0; i < opponents; ++i) {
    Player& opponent = players[i + 1];
    opponent.BecomeOpponent();
    const float share = opponents > 1 ? static_cast<float>(i) / static_cast<float>(opponents - 1) : 1;
    opponent.speed = league * oppAdjustedRate * oppRateDistribution.At(share);
    opponent.luck = Random::Number(0, 1);
  }
  for (size_t i = opponents; i > 1; --i)
    std::swap(players[i], players[static_cast<size_t>(Random::Whole(1, static_cast<int>(i) + 1))]);
  players.front().BecomePrimary();
  for (Player& player : players) {
    player.levelAnimated = levelStart;
    player.levelCurrent = static_cast<float>(levelStart);
  }
}

void LOBlockRace::Simulate(const DateTime&, const DateTime& to, bool, bool) {
  for (Player& player : players) {
    if (!player.simulate) continue;
    // Counted from the start, so that many short visits bring as much as one long absence.
    const int level = PlayerSimulator::Simulate(levelStart, player.speed, to - joinDate(), player.luck);
    player.levelCurrent = std::max(player.levelCurrent, static_cast<float>(std::min(level, levelTarget + 1)));
    if (player.levelCurrent > static_cast<float>(levelTarget)) TakePlace(player);
  }
  TakePlaceOfPlayer();
}

int LOBlockRace::CountFinished() const {
  return static_cast<int>(std::ranges::count_if(players, &Player::finished));
}

void LOBlockRace::TakePlace(Player& player) {
  if (!player.finished()) player.orderFinished = CountFinished() + 1;
}

void LOBlockRace::TakePlaceOfPlayer() {
  if (players.empty() || !active()) return;
  if (levelCurrent() > levelTarget && CountFinished() < kPlaces) TakePlace(players.front());
  if (CountFinished() >= kPlaces) FlagEarlyFinish();
}

void LOBlockRace::ReportWin(bool wasLevelHard) {
  LiveOp::ReportWin(wasLevelHard);
  if (levelCurrent() <= levelTarget) return;
  // The place is taken now: the race may be over when the player comes to the menu.
  SimulateTimeAway();
  TakePlaceOfPlayer();
  SimulateTimeAway();
}

int LOBlockRace::CalculatePlacement() const {
  if (players.empty()) return 1;
  if (players.front().finished()) return players.front().orderFinished;
  const auto own = static_cast<float>(levelCurrent());
  return 1 + static_cast<int>(std::ranges::count_if(players, [own](const Player& player) {
           return !player.primary && (player.finished() || player.levelCurrent > own);
         }));
}

void LOBlockRace::FinishEventInstance(FinishReason reason) {
  levelFinal = levelCurrent();
  const int place = players.empty() ? 0 : players.front().orderFinished;
  AdjustOpponentBaseRate(place);
  Tidewell::TrackCustomEvent("LORaceEnd", {{"instance_id", instanceId()}, {"place", place}});
  LiveOp::FinishEventInstance(reason);
}

void LOBlockRace::AdjustOpponentBaseRate(int place) {
  constexpr float kSteps[] = {-1, 1, 0.5f, -0.5f};  // by place; none comes first
  const float step = place <= kPlaces ? kSteps[place] : kSteps[0];
  oppAdjustedRate = oppRateRange.Clamp(oppAdjustedRate + step * oppRateAdjustInterval);
}

// ------------------------------------------------------------------------------------------------ prizes

Reward LOBlockRace::GetReward(int index) const {
  Reward reward = LiveOp::GetReward(index);
  const BlockRaceRemoteConfig& config = Settings();
  if (config.applyLeaguesModifiers && index < kPlaces) {
    const std::vector<int>* const byLeague[] = {
        &config.firstCoinRewardByLeague, &config.secondCoinRewardByLeague, &config.thirdCoinRewardByLeague};
    const int others[] = {config.firstCoinReward, config.secondCoinReward, config.thirdCoinReward};
    reward =
        EventPrizes::WithCoins(reward, GetParamByLeague(initialLeague(), *byLeague[index], others[index]));
  }
  return EventPrizes::WithTrophies(reward, 5 * (kPlaces - index));
}

Reward LOBlockRace::PayPrize() {
  const int place = players.empty() ? 0 : players.front().orderFinished;
  if (_isPrizePaid || place < 1 || place > kPlaces) return {};
  _isPrizePaid = true;
  const Reward prize = GetReward(place - 1);
  RewardPanel::Instance()->ApplyRewardWithAnalytics(prize, PlacementType::LiveOp_BlockRace);
  Save();
  BaseDataStorage::WriteQueuedAtOnce();
  return prize;
}

// ------------------------------------------------------------------------------------ what the player sees

void LOBlockRace::DrawPopup(LiveOpPopup& popup) {
  LiveOp::DrawPopup(popup);
  const bool isThisRace = joinedCurrentInstance() || unreadResults();
  const int goal = isThisRace ? levelTarget : PlayerLevel() + LevelsOfNextRace() - 1;
  if (popup.lblDescription) popup.lblDescription->SetText(Format(Text(_description), goal));
  if (popup.lblIntroDescription) popup.lblIntroDescription->SetText(Format(Text(_introDescription), goal));
}

void LOBlockRace::DrawProgressPopup(LiveOpPopup& popup) {
  DrawPopup(popup);
  auto* const track = dynamic_cast<LOPopupBlockRace*>(&popup);
  const bool isOver = unreadResults();
  if (isOver) Tidewell::TrackCustomEvent("LOBlockRaceResults", {{"instance_id", instanceId()}});
  // All is booked before it is shown, and the show has a race of its own: a new one may begin meanwhile.
  if (!players.empty()) players.front().levelCurrent = static_cast<float>(levelCurrent());
  const BlockRaceShow race{.players = players,
                           .levelStart = levelStart,
                           .levelsToWin = levelsToWin,
                           .isNew = newlyActive && !isOver,
                           .isOver = isOver,
                           .prize = PayPrize()};
  for (Player& player : players) player.levelAnimated = static_cast<int>(player.levelCurrent);
  MarkPopupSeen(false);
  if (track) track->ShowRace(race);
}

void LOBlockRace::DrawBadge(LiveOpBadge& badge) {
  LiveOp::DrawBadge(badge);
  if (badge.Widget()->IsAnticipationActive()) return;
  joinedCurrentInstance() || unreadResults() ? badge.ShowPlace(0, CalculatePlacement()) : badge.ShowStart();
}

// ----------------------------------------------------------------------------------------- what is saved

std::string LOBlockRace::GenerateLOData() const {
  BlockRaceLiveOpData data;
  Fill(data);
  data.levelsToWin = levelsToWin;
  data.levelStart = levelStart;
  data.levelCollected = levelCollected;
  data.levelFinal = levelFinal;
  data.levelTarget = levelTarget;
  data.adjustedBaseRate = oppAdjustedRate;
  data.isPrizePaid = _isPrizePaid;
  data.players = players;
  return ToJson(data);
}

bool LOBlockRace::LoadLiveOpData(const std::string& json) {
  BlockRaceLiveOpData data;
  if (!FromJson(json, data)) return false;
  Take(data);
  levelsToWin = data.levelsToWin > 0 ? data.levelsToWin : Settings().levelsToWinDefault;
  levelStart = data.levelStart;
  levelCollected = data.levelCollected;
  levelFinal = data.levelFinal;
  levelTarget = data.levelTarget;
  oppAdjustedRate = oppRateRange.Clamp(data.adjustedBaseRate == 0 ? oppBaseRate : data.adjustedBaseRate);
  _isPrizePaid = data.isPrizePaid;
  players = std::move(data.players);
  return true;
}

}  // namespace quillmoor
