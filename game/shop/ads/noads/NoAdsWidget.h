#pragma once

#include "game/ui/widgets/WidgetControllerUser.h"

namespace quillmoor {

/// The place on the menu where a game without advertising is for sale, for as long as it is.
class NoAdsWidget : public WidgetControllerUser {
  WIRED
 public:
  void OnNoAdsWidgetClick();

 protected:
  void Start() override;

 private:
  /// At each change of the menu or of the prices, and when ads have been bought away.
  void Prepare();
  bool _isForSale = false;
};

}  // namespace quillmoor
