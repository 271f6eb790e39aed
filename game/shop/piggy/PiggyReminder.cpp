#include "game/shop/piggy/PiggyReminder.h"

namespace quillmoor {

COMPONENT(PiggyReminder, MenuPopup)

}  // namespace quillmoor
