#pragma once

#include "game/ui/View.h"

namespace engine {
class Label;
}

namespace quillmoor {

class SettingsMergeButton;
struct AccountPreview;

/// The window that asks and tells the player about the account: linked, unlinked, or two accounts of which
/// one can stay. Whoever asks waits for `HasResult`.
class SettingsPopup : public View {
  WIRED
 public:
  enum class Result : int32_t { Undefined = -1, Close = 0, Option1 = 1, Option2 = 2 };
  Result PopupResult = Result::Undefined;
  bool HasResult() const { return PopupResult != Result::Undefined; }

  using View::Show;
  void Show(bool isInstant) override;
  /// The descriptions are texts in the player's language.
  void ShowConnectionSucceed(const std::string& description);
  void ShowConnectionFailed(const std::string& description);
  void ShowDisconnectionSucceed(const std::string& description);
  void ShowDisconnectionConfirmation();
  void ShowMergeConfirmation(const AccountPreview& current, const AccountPreview& other);
  /// There is no way out of it, and nothing takes its place: the records of another account are loaded.
  void ShowReload();

  void OnButtonClick(int result);

 private:
  void Say(const char* title, const std::string& description, const char* subDescription = nullptr);
  void ShowOneButton(const char* title, const std::string& description, const char* button, bool isGood);
  void ShowIcons(bool success, bool fail);

  engine::Ref<engine::Label> _title, _description, _subDescription;
  engine::Ref<engine::SceneObject> _successIcon, _failIcon;
  engine::Ref<engine::SceneObject> _buttonsNormalContainer, _option2NormalButton;
  engine::Ref<engine::Label> _option1NormalText, _option2NormalText;
  engine::Ref<engine::SceneObject> _buttonsMergeContainer;
  engine::Ref<SettingsMergeButton> _option1MergeButton, _option2MergeButton;
  engine::Ref<engine::SceneObject> _buttonsContainer, _closeButton;
  bool _isAfterMergeReload = false;
};

}  // namespace quillmoor
