#include "game/profile/NicknameInputField.h"

#include "engine/Names.h"
#include "engine/ui/InputField.h"
#include "game/data/PlayerProfile.h"
#include "game/data/names/NameUtils.h"
#include "game/profile/NamePopup.h"

namespace quillmoor {

using namespace engine;

COMPONENT(NicknameInputField, Component, maxLength)

void NicknameInputField::Awake() {
  _inputField = Owner().Find<InputField>();
  _inputField->onChanged.Add({*this, &NicknameInputField::InputValueChanged});
  _inputField->onEnded.Add({*this, &NicknameInputField::Deselect});
}

std::string NicknameInputField::GetValidName(std::string_view attemptedName) const {
  std::string name;
  for (const char letter : attemptedName) {
    const bool isAllowed = NameUtils::WHITE_LIST_CHARS.find(Lower(letter)) != std::string_view::npos;
    if (isAllowed && std::ssize(name) < maxLength) name += letter;
  }
  return name;
}

void NicknameInputField::InputValueChanged(const std::string& value) {
  if (const std::string valid = GetValidName(value); valid != value) _inputField->SetText(valid);
}

void NicknameInputField::Deselect(const std::string& value) {
  if (GetValidName(value).empty()) RefreshName();
}

void NicknameInputField::RefreshName() {
  _inputField->SetText(PlayerProfile::Instance().nickname);
}

bool NicknameInputField::SetPlayerNameFromInputField() {
  return SetPlayerName(_inputField->Text());
}

bool NicknameInputField::SetPlayerName(std::string_view value) {
  const std::string name = GetValidName(value);
  if (name.empty()) Log::Error("Player Name is null or empty");
  if (name.empty() || NameUtils::ContainsCurseWord(name)) {
    RefreshName();
    return false;
  }
  PlayerProfile::Instance().SetNickname(name, true);
  NamePopup::SetAnswered();
  return true;
}

}  // namespace quillmoor
