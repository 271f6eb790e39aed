#pragma once

#include "engine/ui/Backdrop.h"

namespace quillmoor {

/// A backdrop that blurs what is behind a window more strongly than a plain one. Each step of quality costs
/// another pass over the whole screen.
class BlurBackground : public engine::Backdrop {
  REFLECTED
 public:
  enum class BlurQuality : int32_t { FAST = 1, NORMAL, BEST };

  void Paint(engine::Brush& brush, engine::Rect area) override;

 private:
  BlurQuality _blurQuality = BlurQuality::NORMAL;
};

}  // namespace quillmoor
