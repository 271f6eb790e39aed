#pragma once

#include <vector>

#include "game/modes/treasure/TreasureIslandInstance.h"
#include "game/ui/View.h"

namespace quillmoor {

class TreasureIslandPlayerUI;

/// A screen with a little stage on which the player stands among others.
class TreasureCrewView : public View {
  WIRED
 protected:
  /// The player first.
  std::vector<engine::Ref<TreasureIslandPlayerUI>> Avatars() const;
  /// Those for whom there is nobody are switched off.
  void SetupAvatars(const std::vector<TreasureIslandPlayerData>& opponents) const;
};

}  // namespace quillmoor
