#include "game/collections/season/menu/SeasonNews.h"

namespace quillmoor {

COMPONENT(SeasonNews, MenuPopup)

}  // namespace quillmoor
