#pragma once

#include "game/ui/Popup.h"

namespace engine {
class Label;
}

namespace quillmoor {

/// A plain end of an arena: it only tells the player's final rank.
class AllStarArenaWorstOutroPopup : public Popup {
  WIRED
 public:
  void Setup(int playerRank, engine::Action<> onCloseClick);

 private:
  engine::Ref<engine::Label> _description;
};

}  // namespace quillmoor
