#include "game/collections/season/menu/SeasonReminder.h"

namespace quillmoor {

COMPONENT(SeasonReminder, MenuPopup)

}  // namespace quillmoor
