#pragma once

#include <string>
#include <string_view>

#include "engine/Scene.h"

namespace engine {
class InputField;
}  // namespace engine

namespace quillmoor {

/// Input field for the player's name: accepts only letters and digits, and refuses offensive names. Put it
/// beside the engine's `InputField`.
class NicknameInputField : public engine::Component {
  REFLECTED
 public:
  int maxLength = 12;

  void RefreshName();
  bool SetPlayerNameFromInputField();
  /// Returns false if the name is refused; the field then shows the previous name again.
  bool SetPlayerName(std::string_view value);
  std::string GetValidName(std::string_view attemptedName) const;

 protected:
  void Awake() override;
  void Start() override { RefreshName(); }

 private:
  void InputValueChanged(const std::string& value);
  void Deselect(const std::string& value);
  engine::Ref<engine::InputField> _inputField;
};

}  // namespace quillmoor
