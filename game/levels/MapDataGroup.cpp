#include "game/levels/MapDataGroup.h"

#include "engine/content/TextParsing.h"
#include "game/levels/MapDataManager.h"

namespace quillmoor {

std::string MapDataGroup::ToString() const {
  if (mapDataSectionsRef.empty()) return "Empty Level";
  return engine::Joined(mapDataSectionsRef, ":");
}

std::string MapDataGroup::GetStageNames() const {
  return engine::Joined(MapDataManager::GetMapData(*this), " ",
                        [](const auto& stage) { return stage->name; });
}

}  // namespace quillmoor
