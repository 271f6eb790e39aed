#include "game/collections/season/menu/UpdateSeasonStep.h"

#include "game/collections/SeasonPassManager.h"

namespace quillmoor {

using namespace engine;

COMPONENT(UpdateSeasonStep, MenuStep)

Task<bool> UpdateSeasonStep::Run(Ref<PopupQueue>) {
  SeasonPassManager::UpdateSeasonPass();
  co_return false;
}

}  // namespace quillmoor
