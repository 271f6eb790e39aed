#pragma once

#include "game/liveoffers/ZephroLive.h"

namespace quillmoor {

/// Through it the live offers take coins and give rewards. Switched off until it is built.
class QuillmoorZephroLiveBridge : public zephro::Bridge {};

}  // namespace quillmoor
