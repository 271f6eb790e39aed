#pragma once

#include <string>

#include "game/ui/MenuWindow.h"

namespace quillmoor {

/// A popup that opens by itself in the menu when it is due. A class of its own tells when that is; the
/// template and the priority stand in the list.
class MenuPopup : public MenuWindow {
  WIRED
 protected:
  void Show(const PopupParameters& parameters) override;

 private:
  std::string _popup;  // a template with a `Popup`
};

}  // namespace quillmoor
