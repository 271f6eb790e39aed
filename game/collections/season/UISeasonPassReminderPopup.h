#pragma once

#include "game/ui/Popup.h"

namespace quillmoor {

class PaidTrackOffer;

/// A tier has just been reached: the player sees what the paid track would bring. Then comes the pass.
class UISeasonPassReminderPopup : public Popup {
  WIRED
 public:
  using Popup::Show;
  void Show(bool isInstant) override;
  void ClosePopup();

 private:
  engine::Ref<PaidTrackOffer> _offer;
};

}  // namespace quillmoor
