#pragma once

#include <string>
#include <vector>

#include "engine/Scene.h"

namespace quillmoor {

/// Progress bar of a run: a row with an icon for each stage, such as a ship, and the chest at the end.
class TreasureTrack : public engine::Component {
  REFLECTED
 public:
  void Show(int stage, int stageCount, const std::vector<int>& escapePoints);

 private:
  void Add(const std::string& mark);
  std::string _passed = "treasure/track-passed", _player = "treasure/track-player",
              _coming = "treasure/track-coming", _ship = "treasure/track-ship",
              _chest = "treasure/track-chest";
};

}  // namespace quillmoor
