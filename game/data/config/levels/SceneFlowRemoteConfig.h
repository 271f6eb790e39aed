#pragma once

#include "engine/Fields.h"

namespace quillmoor {

/// Whether a won level leads to the menu or on to the next one.
class SceneFlowRemoteConfig {
 public:
  bool menuAfterWin = true;
  int menuAfterWinMinimumLevel = 3;  // counted from 1
  FIELDS(menuAfterWin, menuAfterWinMinimumLevel)
};

}  // namespace quillmoor
