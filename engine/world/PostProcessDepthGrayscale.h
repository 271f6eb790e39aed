#pragma once

#include "engine/Component.h"

namespace engine {

struct View;

/// What its camera shows loses its colours with the distance, and the sky behind has none.
class PostProcessDepthGrayscale : public Component {
  WIRED
 public:
  void Apply(View& view) const;

 private:
  float _from = 10, _to = 40;  // all colours until here; none from here on
};

}  // namespace engine
