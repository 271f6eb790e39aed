#include "game/collections/season/menu/SeasonWakes.h"

#include "game/collections/SeasonPassManager.h"

namespace quillmoor {

using namespace engine;

COMPONENT(SeasonWakes, MenuStep)

Task<bool> SeasonWakes::Run(Ref<PopupQueue>) {
  SeasonPassManager::UpdateSeasonPass();
  co_return false;
}

}  // namespace quillmoor
