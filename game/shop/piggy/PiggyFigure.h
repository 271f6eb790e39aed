#pragma once

#include <string>
#include <vector>

#include "engine/animation/Figure.h"

namespace quillmoor {

/// The piggy bank wherever it shows. It looks as its place in the series says.
class PiggyFigure : public engine::Figure {
  WIRED
 public:
  void WearPlace(int visualIndex);

 private:
  std::vector<std::string> _piggySkins;  // in the order of the series
};

}  // namespace quillmoor
