#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// Its object is only for players who see ads.
class AutoHideIfPremium : public engine::Component {
  WIRED
 protected:
  void Awake() override;
  void OnEnable() override { Hide(); }

 private:
  void Hide();
};

}  // namespace quillmoor
