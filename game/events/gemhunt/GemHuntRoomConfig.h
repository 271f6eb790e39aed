#pragma once

#include <vector>

#include "engine/Scene.h"
#include "game/events/gemhunt/Gem.h"

namespace quillmoor {

/// One room of the gem hunt: how large its bed of earth is, and what lies in it.
/// `<GemHuntRoomConfig gridSize="6 5" gems="star_2x2 hex_3x1"/>`
class GemHuntRoomConfig : public engine::Component {
  WIRED
 public:
  int Width() const { return static_cast<int>(gridSize.x); }
  int Height() const { return static_cast<int>(gridSize.y); }
  /// Numbered from 1; the door has a slot for each, in the same order.
  const std::vector<Gem::Definition>& Gems() const { return gems; }

 private:
  engine::Vector2 gridSize{1};
  std::vector<Gem::Definition> gems;
};

}  // namespace quillmoor
