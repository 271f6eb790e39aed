#include "game/profile/NamePopup.h"

#include "game/core/SavedFiles.h"
#include "game/profile/NicknameInputField.h"
#include "game/ui/motion/RefusalShake.h"

namespace quillmoor {

using namespace engine;

COMPONENT(NamePopup, Popup, _nickname)
OPERATIONS(NamePopup, Save)

bool NamePopup::IsAnswered() {
  return SavedFiles::Preferences().GetInt(saveKey) != 0;
}

void NamePopup::SetAnswered() {
  SavedFiles::Preferences().SetInt(saveKey, 1);
  SavedFiles::Preferences().Save();
}

void NamePopup::Show(bool isInstant) {
  SetAnswered();
  Popup::Show(isInstant);
}

void NamePopup::Save() {
  if (IsHiding()) return;
  if (!_nickname->SetPlayerNameFromInputField()) return RefusalShake::Show(_nickname->Owner());
  Hide();
}

}  // namespace quillmoor
