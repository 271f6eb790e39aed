#pragma once

#include "game/modes/treasure/TreasureIslandTileUI.h"

namespace engine {
class ClipPlayer;
}

namespace quillmoor {

/// Map tile with a jetty and a ship, which is gone once the player has passed it.
class TreasureIslandEscapeTileUI : public TreasureIslandTileUI {
  REFLECTED
 public:
  void SetupEscapePoint(bool isShipGone);
  /// Returns the place of the avatars on board.
  engine::Ref<engine::SceneObject> shipAvatarPlaceholder() const { return _shipAvatarPlaceholder; }
  void SailAway();

 private:
  engine::Ref<engine::SceneObject> _shipAvatarPlaceholder, _ship;
  engine::Ref<engine::ClipPlayer> _shipAnimation;
};

}  // namespace quillmoor
