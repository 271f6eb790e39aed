#include "game/meta/island/UnlockableProp.h"

#include <algorithm>

#include "game/data/config/RemoteConfigsLoader.h"

namespace quillmoor {

using namespace engine;

COMPONENT(UnlockableProp, Component, blocksToFill, isFirstProp, fillAlong)

int UnlockableProp::BlocksToFill() const {
  const MissionsRemoteConfig& missions = RemoteConfigsLoader::missionsRemoteConfig;
  const int blocks = !missions.isEnabled ? blocksToFill
                     : isFirstProp       ? TUTORIAL_FIRST_BUILDING_COST
                                         : missions.defaultBuildingBlocksRequired;
  return std::max(1, blocks);  // nothing is finished before it has begun
}

void UnlockableProp::FillCompletely() {
  visibleBlocks = actualBlocks = BlocksToFill();
}

void UnlockableProp::SilentFill(int blocks) {
  visibleBlocks += blocks;
  actualBlocks += blocks;
}

void UnlockableProp::ResetBlocks() {
  visibleBlocks = actualBlocks = 0;
}

void UnlockableProp::CollectRealBlock(int blocks) {
  actualBlocks = std::min(actualBlocks + blocks, BlocksToFill());
}

}  // namespace quillmoor
