#pragma once

#include "game/ui/Popup.h"

namespace quillmoor {

class NicknameInputField;

/// Asks a new player for a name, once.
class NamePopup : public Popup {
  REFLECTED
 public:
  static constexpr const char* saveKey = "hasSetName";
  /// Returns true if the player has been asked, or has already chosen a name.
  static bool IsAnswered();
  static void SetAnswered();

  using Popup::Show;
  void Show(bool isInstant) override;
  /// Saves the name and closes the popup. If the name is refused, the popup stays open.
  void Save();

 private:
  engine::Ref<NicknameInputField> _nickname;
};

}  // namespace quillmoor
