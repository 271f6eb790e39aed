#include "game/meta/island/BlockDudeColorizer.h"

namespace quillmoor {

COMPONENT(BlockDudeColorizer, BlockAppearanceController)

}  // namespace quillmoor
