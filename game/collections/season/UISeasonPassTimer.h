#pragma once

#include "game/ui/text/CountdownLabel.h"

namespace quillmoor {

/// A label that tells how long the season still goes.
class UISeasonPassTimer : public CountdownLabel {
  WIRED
 protected:
  void OnEnable() override;
};

}  // namespace quillmoor
