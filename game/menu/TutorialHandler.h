#pragma once

#include "game/menu/tutorials/TutorialHandler.h"

namespace quillmoor {
using TutorialTrigger = ETriggerEvent;
}
