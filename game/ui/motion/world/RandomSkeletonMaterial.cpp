#include "game/ui/motion/world/RandomSkeletonMaterial.h"

#include "engine/world/ModelView.h"
#include "game/core/CollectionExtensions.h"

namespace quillmoor {

using namespace engine;

COMPONENT(RandomSkeletonMaterial, Component, skeletonGraphics, materials)

void RandomSkeletonMaterial::OnEnable() {
  if (materials.empty()) {
    return Log::Warning("No materials assigned! Please assign at least one material.");
  }
  if (skeletonGraphics.empty())
    return Log::Warning("No figures assigned! Please assign at least one figure.");
  if (materials.size() < skeletonGraphics.size()) {
    return Log::Warning("There are fewer materials than figures, so not each can have its own.");
  }
  std::vector<Colour> mixed = materials;
  CollectionExtensions::Shuffle(mixed);
  for (size_t i = 0; i < skeletonGraphics.size(); ++i) skeletonGraphics[i]->colour = mixed[i];
}

}  // namespace quillmoor
