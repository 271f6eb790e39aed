#pragma once

#include "engine/Scene.h"

namespace quillmoor {

class Skin;

/// Dresses a figure anew without a jump in its step.
class SkinLoader : public engine::Component {
  WIRED
 public:
  void LoadSkin(int skinIndex);
  engine::Ref<Skin> skin;
};

}  // namespace quillmoor
