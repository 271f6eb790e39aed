#include "game/menu/tutorials/TutorialDynamicTextResolver.h"

#include <functional>
#include <map>

#include "engine/Format.h"
#include "engine/Log.h"
#include "game/modes/treasure/TreasureIslandManager.h"

namespace quillmoor {

using namespace engine;

namespace {
const std::map<std::string, std::function<std::string()>> PARAMETERS_DICT = {
    {"TreasureIsland.Tut1_0", [] { return ToText(TreasureIslandManager::GetPlayersRemaining()); }}};
}  // namespace

std::string TutorialDynamicTextResolver::Resolve(const std::string& key) {
  const auto found = PARAMETERS_DICT.find(key);
  if (found != PARAMETERS_DICT.end()) return found->second();
  Log::Error("TutorialDynamicTextResolver couldn't find key: " + key);
  return {};
}

}  // namespace quillmoor
