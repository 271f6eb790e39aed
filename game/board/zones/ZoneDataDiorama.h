#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Maths.h"

namespace quillmoor {

/// How a part of the player's journey looks: its boards, what grows around them, and its island.
class ZoneDataDiorama {
 public:
  /// Null, with its mistakes reported, when the file is missing.
  static std::shared_ptr<const ZoneDataDiorama> Load(std::string_view address);

  std::string adjective;           // the key of its name
  std::string diorama;             // the island's template
  std::vector<std::string> props;  // models scattered around boards
  std::vector<std::string> lands;  // templates of what lies around boards; levels take them in turn
  engine::Colour platformMat, groundMaterialOLD;
  engine::Colour wallMaterialOLD, wallMaterial2OLD;  // a wall and its base
};

}  // namespace quillmoor
