#pragma once

#include "engine/ui/Backdrop.h"

namespace quillmoor {

/// Covers what lies behind a window as a plain backdrop does, but blurs it more strongly. Each step costs
/// another pass over the whole picture.
class BlurBackground : public engine::Backdrop {
  REFLECTED
 public:
  enum class BlurQuality : int32_t { FAST = 1, NORMAL, BEST };

  void Paint(engine::Brush& brush, engine::Rect area) override;

 private:
  BlurQuality _blurQuality = BlurQuality::NORMAL;
};

}  // namespace quillmoor
