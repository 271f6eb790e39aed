#include "game/modes/treasure/TreasureIslandPlatformUI.h"

namespace quillmoor {

using namespace engine;

COMPONENT(TreasureIslandPlatformUI, Component, platformFallPlaceholderLeft, platformFallPlaceholderRight)

Vector3 TreasureIslandPlatformUI::FallPlace(bool onTheLeft) const {
  return (onTheLeft ? platformFallPlaceholderLeft : platformFallPlaceholderRight)->Transform().Position();
}

}  // namespace quillmoor
