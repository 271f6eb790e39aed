#include "game/data/config/levels/LevelSwapper.h"

#include "engine/Format.h"
#include "engine/Log.h"
#include "engine/files/SafeFile.h"
#include "game/core/SavedFiles.h"

namespace quillmoor {

using engine::Log;

std::optional<SwappedLevels> LevelSwapper::Deserialize(const std::string& jsonString) {
  Log::Information("[LevelSwapper] Deserializing JSON:\n" + jsonString);
  SwappedLevels levels;
  if (engine::FromJson(jsonString, levels)) return levels;
  Log::Error("[LevelSwapper] Failed to parse json for levels to swap:\n" + jsonString);
  return std::nullopt;
}

bool LevelSwapper::CreateTemplate(std::vector<SwappedLevels::LevelSwapProgressionGroup> list) {
  const auto result = engine::SafeFile(SavedFiles::Folder(), "LevelSwapperTemplate.json")
                          .Write(engine::ToJson(SwappedLevels{std::move(list)}));
  if (!result) Log::Error(result.problem);
  return static_cast<bool>(result);
}

std::map<std::string, std::map<int, int>> SwappedLevels::ToDictionary() const {
  std::map<std::string, std::map<int, int>> levels;
  const auto refuse = [](const std::string& why) {
    Log::Error("[LevelSwapper] Failed to build dictionary of levels to swap.\n" + why);
    return std::map<std::string, std::map<int, int>>();
  };
  for (const LevelSwapProgressionGroup& group : levels_list) {
    std::map<int, int> swaps;
    for (const LevelSwapPair& pair : group.levelSwaps) {
      if (!swaps.emplace(pair.oldLevel, pair.newLevel).second)
        return refuse(engine::Format("{} swaps level {} twice.", group.progression, pair.oldLevel));
    }
    if (group.progression.find_first_not_of(" \t\r\n") == std::string::npos) continue;
    if (!levels.emplace(group.progression, std::move(swaps)).second)
      return refuse(engine::Format("The list {} occurs twice.", group.progression));
  }
  return levels;
}

}  // namespace quillmoor
