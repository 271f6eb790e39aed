#pragma once

#include "game/shop/store/BundlePopup.h"

namespace quillmoor {

/// Shows new players the pack that they can buy once, as a present in an open box.
class StarterPackPopup : public BundlePopup {
  WIRED
 public:
  using Popup::Show;
  void Show(bool isInstant) override;

 private:
  /// What the things in it cost one by one, as a part of the price of the pack.
  float _worth = 1.75f;
};

}  // namespace quillmoor
