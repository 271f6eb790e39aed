#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// Lets a popup's contents scroll only when they are higher than it may grow: `<scroll> <ScrollRectController
/// _maxPopupHeight="900"/> <column>…</column> </scroll>`. Otherwise the popup is as high as they are.
class ScrollRectController : public engine::Component {
  REFLECTED
 protected:
  void OnEnable() override;
  void LateUpdate() override;

 private:
  void FitHeight();
  float _maxPopupHeight = 1000;
  uint32_t _fittedVersion = UINT32_MAX;
  float _fittedWidth = 0;
};

}  // namespace quillmoor
