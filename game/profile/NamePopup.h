#pragma once

#include "game/ui/Popup.h"

namespace quillmoor {

class NicknameInputField;

/// Asks a new player for a name, once.
class NamePopup : public Popup {
  REFLECTED
 public:
  static constexpr const char* saveKey = "hasSetName";
  /// Whether the player has been asked, or has chosen a name without being asked.
  static bool IsAnswered();
  static void SetAnswered();

  using Popup::Show;
  void Show(bool isInstant) override;
  /// A name that is refused leaves the popup open.
  void Save();

 private:
  engine::Ref<NicknameInputField> _nickname;
};

}  // namespace quillmoor
