#include "game/levels/progression/AnticipationMechanicsAnalyzer.h"

#include <algorithm>

#include "engine/EnumNames.h"
#include "engine/Format.h"
#include "engine/Log.h"
#include "engine/content/TextParsing.h"
#include "game/levels/MapDataGroupList.h"
#include "game/levels/MapDataManager.h"
#include "services/publisher/Tidewell.h"

namespace quillmoor {

using Mechanic = MapData::Mechanic;

AnticipationMechanicsAnalyzer::AnticipationMechanicsAnalyzer(const MapDataGroupList& progression) {
  std::vector<Mechanic> missing = {Mechanic::Pipe,  Mechanic::Barrel,   Mechanic::Pin, Mechanic::LockAndKey,
                                   Mechanic::Glue,  Mechanic::Pinata,   Mechanic::Ice, Mechanic::LineBlast,
                                   Mechanic::Crane, Mechanic::Propeller};
  for (int level = 0; level < progression.Count() && !missing.empty(); ++level) {
    const MapDataGroup& stages = progression.mapGroupData[static_cast<size_t>(level)];
    const int start = _mechanicUnlockData.empty() ? 0 : _mechanicUnlockData.back().endLevel;
    int previous = start;
    std::erase_if(missing, [&](Mechanic mechanic) {
      if (!MapDataManager::ContainsMechanic(stages, mechanic)) return false;
      _mechanicUnlockData.push_back({mechanic, std::exchange(previous, level), level});
      return true;
    });
  }
  if (missing.empty()) return;
  engine::Log::Warning(engine::Format(
      "[AnticipationMechanicsAnalyzer] Missing mechanics in progression {}: {}", progression.name,
      engine::Joined(missing, ", ", [](Mechanic mechanic) { return engine::NameOf(mechanic); })));
}

std::optional<AnticipationMechanicsAnalyzer::NewMechanicUnlockData>
AnticipationMechanicsAnalyzer::TryGetCurrentMechanicUnlockData(int currentLevel) const {
  const auto next = std::ranges::find_if(_mechanicUnlockData, [currentLevel](const auto& data) {
    return data.startLevel <= currentLevel && currentLevel < data.endLevel;
  });
  return next == _mechanicUnlockData.end() ? std::nullopt : std::optional(*next);
}

bool AnticipationMechanicsAnalyzer::DoesLevelContainTutorialMechanic(int level) const {
  return std::ranges::any_of(_mechanicUnlockData,
                             [level](const auto& data) { return data.endLevel == level; });
}

void AnticipationMechanicsAnalyzer::TrackNewMechanicUnlockedAnalytics(int levelBeforeUnlock) const {
  const auto next = TryGetCurrentMechanicUnlockData(levelBeforeUnlock);
  const auto following = TryGetCurrentMechanicUnlockData(levelBeforeUnlock + 1);
  const auto length = [](const auto& data) { return data ? data->endLevel - data->startLevel : 0; };
  services::Tidewell::TrackCustomEvent(
      "Unlock_feature", {{"feature_name", next ? std::string(engine::NameOf(next->mechanic)) : ""},
                         {"unlock_level", levelBeforeUnlock + 2},
                         {"levels_played_before", length(next)},
                         {"levels_play_next", length(following)}});
}

}  // namespace quillmoor
