#include "game/levels/MapDataGroup.h"

#include "game/levels/MapData.h"
#include "game/levels/MapDataManager.h"

namespace quillmoor {

std::string MapDataGroup::ToString() const {
  if (mapDataSectionsRef.empty()) return "Empty Level";
  std::string text;
  for (const std::string& stage : mapDataSectionsRef) text += (text.empty() ? "" : ":") + stage;
  return text;
}

std::string MapDataGroup::GetStageNames() const {
  std::string names;
  for (const auto& stage : MapDataManager::GetMapData(*this))
    names += (names.empty() ? "" : " ") + stage->name;
  return names;
}

}  // namespace quillmoor
