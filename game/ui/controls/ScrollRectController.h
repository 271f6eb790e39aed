#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// Makes a scroll view as high as its contents, up to a maximum; only higher contents scroll: `<scroll>
/// <ScrollRectController _maxPopupHeight="900"/> <column>…</column> </scroll>`.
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
