#pragma once

#include <vector>

#include "engine/Scene.h"

namespace quillmoor {

/// Gives the label on its object one of several colours at random.
class RandomColorSetter : public engine::Component {
  REFLECTED
 public:
  void SetRandomColor();

 protected:
  void Start() override { SetRandomColor(); }

 private:
  std::vector<engine::Colour> colors;
};

}  // namespace quillmoor
