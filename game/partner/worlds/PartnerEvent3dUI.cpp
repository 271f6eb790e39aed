#include "game/partner/worlds/PartnerEvent3dUI.h"

namespace quillmoor {

using namespace engine;

COMPONENT(PartnerEvent3dUI, Component)

}  // namespace quillmoor
