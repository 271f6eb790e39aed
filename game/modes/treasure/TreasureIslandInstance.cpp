#include "game/modes/treasure/TreasureIslandInstance.h"

#include "engine/Random.h"
#include "game/data/config/modes/TreasureIslandRemoteConfig.h"
#include "game/modes/treasure/TreasureIslandMapData.h"

namespace quillmoor {

using namespace engine;

namespace {

DateTime FromSaved(int64_t packed) {
  const auto date = packed == 0 ? std::nullopt : DateTime::FromBinary(packed);
  return date ? date->ToLocal() : DateTime();
}

}  // namespace

int64_t TreasureIslandInstance::ToSaved(const DateTime& date) {
  return date.ToLocal().ToBinary();
}

DateTime TreasureIslandInstance::GetRunningEndDate() const {
  const bool hasRun = state != EState::EUnavailable && state != EState::EResting;
  return hasRun ? FromSaved(cachedRunningEndDate) : DateTime();
}

DateTime TreasureIslandInstance::GetRestingEndDate() const {
  return state == EState::EResting ? FromSaved(cachedRestingEndDate) : DateTime();
}

DateTime TreasureIslandInstance::GetIntroStartDate() const {
  return FromSaved(cachedIntroStartDate);
}

DateTime TreasureIslandInstance::GetTriesSameWindowDate() const {
  return FromSaved(cachedTriesSameWindowDate);
}

void TreasureIslandInstance::DrawSurvivors(bool isHardLevel) {
  const bool isFirstHalf = currentStage < stageCount / 2;
  const float normal = isFirstHalf ? normalLevelWinChanceBeforeHalf : normalLevelWinChanceAfterHalf;
  const float hard = isFirstHalf ? hardLevelWinChanceBeforeHalf : hardLevelWinChanceAfterHalf;
  lastEliminatedOpponents = 0;
  for (TreasureIslandPlayerData& player : otherPlayers) {
    if (!player.isStillAlive) continue;
    player.isStillAlive = Random::Number(0, 1) <= (isHardLevel ? hard : normal);
    lastEliminatedOpponents += !player.isStillAlive;
  }
}

bool TreasureIslandInstance::IsValid() const {
  return state >= EState::EUnavailable && state <= EState::EResting && endReason >= EEndReason::ETimeOut &&
         endReason <= EEndReason::ELoss && currentStage >= 0 && currentStage <= stageCount && HasValidMap();
}

/// Returns false if the saved map does not have `stageCount` stages, because the player could then stand on a
/// missing one.
bool TreasureIslandInstance::HasValidMap() const {
  if (state != EState::EInProgress && state != EState::EFinished) return true;
  TreasureIslandRemoteConfig map;
  map.mapJson = mapJson;
  return TreasureIslandMapData::IsPlayable(mapJson) && map.GetMapStageCount() + 1 == stageCount;
}

std::string TreasureIslandInstance::ToString() const {
  return ToJson(*this);
}

}  // namespace quillmoor
