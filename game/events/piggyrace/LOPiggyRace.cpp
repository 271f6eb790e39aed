#include "game/events/piggyrace/LOPiggyRace.h"

#include <algorithm>
#include <cmath>

#include "engine/Random.h"
#include "engine/ui/Label.h"
#include "game/core/TrustedTime.h"
#include "game/core/localization/Localization.h"
#include "game/core/scores/PlayerSimulator.h"
#include "game/data/BaseDataStorage.h"
#include "game/data/config/RemoteConfigsLoader.h"
#include "game/events/EventPrizes.h"
#include "game/events/LiveOpBadge.h"
#include "game/events/LiveOpPopup.h"
#include "game/events/piggyrace/LOPopupPiggyRace.h"
#include "game/events/piggyrace/PiggyLeaderCard.h"
#include "game/events/piggyrace/PiggyRaceShow.h"
#include "game/meta/island/DioramaManager.h"
#include "game/meta/missions/MissionObjectivesController.h"
#include "game/ui/rewards/RewardPanel.h"
#include "game/ui/widgets/WidgetController.h"
#include "services/publisher/Tidewell.h"

namespace quillmoor {

using namespace engine;
using services::Tidewell;

COMPONENT(LOPiggyRace, LiveOp, playerCount, winStreakMultipliers, blocksPerCheckpoint, blocksPerCoin,
          oppBaseRate, blocksPerLevel, oppRateRange, oppRateDistribution, oppActivityCurve)

const PiggyRaceRemoteConfig& LOPiggyRace::Settings() {
  return RemoteConfigsLoader::PiggyRaceRemoteConfig;
}

int LOPiggyRace::GetMinLevel() const {
  return RemoteConfigsLoader::LiveOpRemoteConfig.piggyRaceMinLevel;
}

PiggyStandings LOPiggyRace::Standings() const {
  return {players, blocksPerCheckpoint, _tiers, GetBlocksPerCoin()};
}

float LOPiggyRace::GetBlocksPerCoin() const {
  const PiggyRaceRemoteConfig& config = Settings();
  if (!config.overrideBlocksPerCoin) return blocksPerCoin;
  const int blocks =
      config.applyLeaguesModifiers
          ? GetParamByLeague(initialLeague(), config.blocksPerCoinByLeague, config.blocksPerCoin)
          : config.blocksPerCoin;
  return static_cast<float>(std::max(1, blocks));
}

/// Once a run: a race that is on screen keeps its shares.
void LOPiggyRace::ReadTiers() {
  _tiers = {{40, 1}, {20, 2}, {10, 2}};
  if (Settings().TiersEnabled()) _tiers = Settings().Config()->tiers;
}

// ---------------------------------------------------------------------------------------------- the player

int LOPiggyRace::blocksCurrent() const {
  return players.empty() ? 0 : players.front().blocksCurrent;
}

int LOPiggyRace::winStreakClamped() const {
  return std::clamp(winStreak, 0, std::max(0, static_cast<int>(winStreakMultipliers.size()) - 1));
}

float LOPiggyRace::winStreakMultiplier() const {
  if (winStreakMultipliers.empty()) return 1;
  const int last = static_cast<int>(winStreakMultipliers.size()) - 1;
  const int streak = blocksBuilt >= blocksCurrent() ? winStreak : winStreak - 1;
  return winStreakMultipliers[static_cast<size_t>(std::clamp(streak, 0, last))];
}

void LOPiggyRace::ReportWin(bool wasLevelHard) {
  LiveOp::ReportWin(wasLevelHard);
  if (!active() || players.empty()) return;
  const int blocks = MissionObjectivesController::IsEnabled() ? DioramaManager::BlockAmmoForEvents()
                                                              : DioramaManager::BlockAmmo();
  const auto streak = static_cast<size_t>(winStreakClamped());
  const float multiplier = winStreakMultipliers.empty() ? 1 : winStreakMultipliers[streak];
  blocksAddedLastWin = static_cast<int>(std::ceil(multiplier * static_cast<float>(blocks)));
  players.front().blocksCurrent += blocksAddedLastWin;
  recentlyLostStreak = 0;
  ++winStreak;
}

void LOPiggyRace::ReportMultipliedRewards(float multiplier) {
  if (!active() || players.empty()) return;
  const float all = std::ceil(static_cast<float>(blocksAddedLastWin) * multiplier);
  players.front().blocksCurrent += static_cast<int>(all) - blocksAddedLastWin;
}

void LOPiggyRace::ReportLoss() {
  LiveOp::ReportLoss();
  recentlyLostStreak = std::exchange(winStreak, 0);
}

void LOPiggyRace::ReportContinue() {
  LiveOp::ReportContinue();
  if (active()) winStreak = recentlyLostStreak;
}

int LOPiggyRace::GetCollectCount() const {
  return blocksCurrent() - blocksCollected;
}

void LOPiggyRace::MarkCollected() {
  blocksCollected = blocksBuilt = blocksCurrent();
  Save();
}

// ---------------------------------------------------------------------------------------------- the others

void LOPiggyRace::StartEventInstance() {
  // Nobody loses a prize because its results were never opened.
  PayPrize();
  LiveOp::StartEventInstance();
  blocksCollected = blocksBuilt = winStreak = recentlyLostStreak = blocksAddedLastWin = 0;
  MakePlayers();
  Tidewell::TrackCustomEvent("LOPiggyRaceStart", {{"instance_id", instanceId()}});
}

void LOPiggyRace::MakePlayers() {
  const float league =
      Settings().applyLeaguesModifiers
          ? GetParamByLeague(initialLeague(), Settings().botDifficultyLeaguesMultipliers, 1.0f)
          : 1;
  _isPrizePaid = false;
  _hoursPlayed = 0;
  players.assign(static_cast<size_t>(std::max(1, playerCount)), {});
  players.front().BecomePrimary();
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
}

void LOPiggyRace::Simulate(const DateTime& from, const DateTime& to, bool, bool) {
  DateTime time = TrustedTime::UTCToLocal(from);
  const DateTime end = TrustedTime::UTCToLocal(to);
  while (time < end) {
    const DateTime hour = time.CutTo(DateUnit::Hour);
    if (time == hour) {
      _hoursPlayed = 0;
      for (Player& player : players) {
        player.luck = Random::Number(0, 1);
        player.levelsThisHour = 0;
      }
    }
    const DateTime next = std::min(end, hour + TimeSpan::FromHours(1));
    _hoursPlayed += (next - time).TotalHours();
    PlayHour(oppActivityCurve.At(static_cast<float>(hour.Hour())));
    time = next;
  }
}

/// Counted from the hour's start, so that many short visits bring as much as one long absence.
void LOPiggyRace::PlayHour(float activity) {
  for (Player& player : players) {
    if (!player.simulate) continue;
    const int levels =
        PlayerSimulator::Simulate(0, activity * player.speed, TimeSpan::FromHours(_hoursPlayed), player.luck);
    for (; player.levelsThisHour < levels; ++player.levelsThisHour)
      player.blocksCurrent += static_cast<int>(blocksPerLevel.random());
  }
}

void LOPiggyRace::FinishEventInstance(FinishReason reason) {
  LiveOp::FinishEventInstance(reason);
  const int rank = players.empty() ? playerCount : Standings().rankCurrent();
  AdjustOpponentBaseRate(rank);
  Tidewell::TrackCustomEvent("LOPiggyRaceEnd",
                             {{"instance_id", instanceId()}, {"place", rank}, {"blocks", blocksCurrent()}});
}

void LOPiggyRace::AdjustOpponentBaseRate(int finalRank) {
  struct Step {
    int lastRank;
    float factor;
  };
  constexpr Step kSteps[] = {{1, 1.2f}, {3, 1.1f}, {5, 1.05f}, {10, 0.95f}, {20, 0.9f}};
  const auto* step = std::ranges::find_if(kSteps, [=](const Step& s) { return finalRank <= s.lastRank; });
  oppAdjustedRate = oppRateRange.Clamp(oppAdjustedRate * (step == std::end(kSteps) ? 0.8f : step->factor));
  Save();
}

// ------------------------------------------------------------------------------------------------ prizes

Reward LOPiggyRace::GetReward(int index) const {
  const std::vector<Reward> gifts = rewards();
  if (gifts.empty()) return {};
  constexpr int kTrophies[] = {25, 15, 10};
  const Reward gift = EventPrizes::WithCoins(gifts.front(), Standings().GetCoinsForRank(index + 1));
  const bool hasTrophies = index >= 0 && index < std::ssize(kTrophies);
  return EventPrizes::WithTrophies(gift, hasTrophies ? kTrophies[index] : 0);
}

Reward LOPiggyRace::PayPrize() {
  if (_isPrizePaid || players.empty()) return {};
  _isPrizePaid = true;
  const Reward prize = GetReward(Standings().rankCurrent() - 1);
  using Resource = RewardType::Resource;
  const bool isWorthIt =
      prize.type &&
      prize.type->CountResource(Resource::Coin) + prize.type->CountResource(Resource::Trophy) > 0;
  if (isWorthIt) RewardPanel::Instance()->ApplyRewardWithAnalytics(prize, PlacementType::LiveOp_PiggyRace);
  Save();
  BaseDataStorage::WriteQueuedAtOnce();
  return isWorthIt ? prize : Reward();
}

// ------------------------------------------------------------------------------------ what the player sees

LeaderEntries LOPiggyRace::GetLeaderData() const {
  LeaderEntries entries;
  for (const Player& player : players) {
    const auto entry = std::make_shared<PiggyLeaderData>();
    player.Fill(*entry);
    entry->scoreOld = player.blocksAnimated;
    entry->scoreNew = player.blocksCurrent;
    entries.push_back(entry);
  }
  LeaderData::AssignRanks(entries);
  const PiggyStandings standings = Standings();
  const auto trophies = [this](int rank0) {
    const Reward prize = GetReward(rank0);
    const int64_t count = prize.type ? prize.type->CountResource(RewardType::Resource::Trophy) : 0;
    return count > 0 ? Reward(RewardType::Load("trophy"), static_cast<int>(count)) : Reward();
  };
  for (const auto& entry : entries) {
    auto& racer = static_cast<PiggyLeaderData&>(*entry);
    racer.shareOld = standings.GetPercentageForRank(racer.rank0Old + 1);
    racer.shareNew = standings.GetPercentageForRank(racer.rank0New + 1);
    racer.coinsOld = standings.GetCoinsForRank(racer.rank0Old + 1);
    racer.coinsNew = standings.GetCoinsForRank(racer.rank0New + 1);
    racer.rewardOld = trophies(racer.rank0Old);
    racer.rewardNew = trophies(racer.rank0New);
  }
  return entries;
}

void LOPiggyRace::DrawProgressPopup(LiveOpPopup& popup) {
  DrawPopup(popup);
  PiggyRaceShow race{.standings = Standings(),
                     .ranking = GetLeaderData(),
                     .isNew = newlyActive,
                     .isOver = unreadResults(),
                     .fillOld = newlyActive ? 0 : ShareOfWindow(seenDate()),
                     .fillNew = ShareOfWindow(TrustedTime::datetimeUTC())};
  if (race.isOver) {
    Tidewell::TrackCustomEvent("LOPiggyRaceResults", {{"instance_id", instanceId()}});
    if (popup.lblOverlay)
      popup.lblOverlay->SetText(Localization::GetTranslation("LiveOp.PiggyRace.Finished"));
    // Paid and saved before it is shown.
    race.prize = PayPrize();
  }
  for (Player& player : players) player.blocksAnimated = player.blocksCurrent;
  MarkPopupSeen(false);
  auto* const screen = dynamic_cast<LOPopupPiggyRace*>(&popup);
  if (screen && !players.empty()) screen->ShowRace(std::move(race));
}

/// So much of the race's time had passed; the pot fills with it.
float LOPiggyRace::ShareOfWindow(const DateTime& date) const {
  const LiveOpWindow& window = joinedWindow();
  if (window.Length() <= TimeSpan()) return 0;
  return static_cast<float>((date - window.start).TotalHours() / window.Length().TotalHours());
}

void LOPiggyRace::DrawBadge(LiveOpBadge& badge) {
  LiveOp::DrawBadge(badge);
  if (badge.Widget()->IsAnticipationActive()) return;
  if (!joinedCurrentInstance() && !unreadResults()) return badge.ShowStart();
  badge.ShowPlace(0, Standings().rankCurrent());
}

// ----------------------------------------------------------------------------------------- what is saved

std::string LOPiggyRace::GenerateLOData() const {
  PiggyRaceLiveOpData data;
  Fill(data);
  data.version = LATEST_SAVE_VERSION;
  data.winStreak = winStreak;
  data.blocksCollected = blocksCollected;
  data.blocksBuilt = blocksBuilt;
  data.adjustedBaseRate = oppAdjustedRate;
  data.players = players;
  data.hoursPlayed = _hoursPlayed;
  data.isPrizePaid = _isPrizePaid;
  return ToJson(data);
}

bool LOPiggyRace::LoadLiveOpData(const std::string& json) {
  PiggyRaceLiveOpData data;
  if (!FromJson(json, data)) return false;
  ReadTiers();
  Take(data);
  winStreak = data.winStreak;
  blocksCollected = data.blocksCollected;
  blocksBuilt = data.blocksBuilt;
  oppAdjustedRate = data.adjustedBaseRate == 0 ? oppBaseRate : data.adjustedBaseRate;
  _hoursPlayed = data.hoursPlayed;
  _isPrizePaid = data.isPrizePaid;
  players = std::move(data.players);
  if (players.empty() && joinedEver()) MakePlayers();
  return true;
}

}  // namespace quillmoor
