#pragma once

#include <string>
#include <vector>

#include "engine/Scene.h"

namespace quillmoor {

/// The pieces of which the way to the treasure is made. A text such as "[3R,ER,3L]" names them in their
/// order: three stages that swing to the right, a way out on the right, three stages to the left.
class TreasureIslandMapData : public engine::Component {
  WIRED
 public:
  /// The tiles' templates; none for an empty text.
  std::vector<std::string> GetMapFromJson(const std::string& json) const;
  const std::string& GetTile(int count, bool isRightVersion) const;
  const std::string& GetEscapeTile(bool isRightVersion) const {
    return isRightVersion ? rightEscapeTile : leftEscapeTile;
  }

  /// Whether each entry has its tile, so that stages and ways out are where the rules count them.
  static bool IsPlayable(const std::string& json);

 private:
  std::vector<std::string> leftTiles, rightTiles;  // with one stage, with two, and so on
  std::string leftEscapeTile, rightEscapeTile;
};

}  // namespace quillmoor
