#pragma once

#include "engine/Scene.h"

namespace quillmoor {

class NicknameInputField;

/// Asks a new player for a name, once.
class NamePopup : public engine::Component {
  WIRED
 public:
  static constexpr const char* saveKey = "hasSetName";
  /// None when the player has been asked before.
  static engine::Ref<NamePopup> TryShow();

  void Save();
  void Hide();

 protected:
  void Awake() override;

 private:
  engine::Task<> Close();
  engine::Ref<NicknameInputField> _nickname;
  bool _isClosing = false;
};

}  // namespace quillmoor
