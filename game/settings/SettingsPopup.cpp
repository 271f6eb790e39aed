#include "game/settings/SettingsPopup.h"

#include "engine/ui/Label.h"
#include "game/core/localization/Localization.h"
#include "game/settings/SettingsMergeButton.h"

namespace quillmoor {

using namespace engine;

COMPONENT(SettingsPopup, View, _title, _description, _subDescription, _successIcon, _failIcon,
          _buttonsNormalContainer, _option2NormalButton, _option1NormalText, _option2NormalText,
          _buttonsMergeContainer, _option1MergeButton, _option2MergeButton, _buttonsContainer, _closeButton)
OPERATIONS(SettingsPopup, OnButtonClick)

void SettingsPopup::Show(bool isInstant) {
  View::Show(isInstant);
  PopupResult = Result::Undefined;
}

void SettingsPopup::ShowConnectionSucceed(const std::string& description) {
  if (!_isAfterMergeReload) ShowOneButton("Generic.Success", description, "Generic.Continue", true);
}

void SettingsPopup::ShowConnectionFailed(const std::string& description) {
  if (!_isAfterMergeReload) ShowOneButton("Generic.Fail", description, "Generic.TryAgain", false);
}

void SettingsPopup::ShowDisconnectionSucceed(const std::string& description) {
  ShowOneButton("Generic.Disconnection", description, "Generic.Continue", false);
}

void SettingsPopup::ShowDisconnectionConfirmation() {
  SetTexts("Generic.Confirm", Localization::GetTranslation("Settings.WantToDisconnect"));
  ShowIcons(false, false);
  _buttonsMergeContainer->SetActive(false);
  _buttonsNormalContainer->SetActive(true);
  _option2NormalButton->SetActive(true);
  _option1NormalText->SetKey("l_yes");
  _option2NormalText->SetKey("l_no");
  Show(false);
}

void SettingsPopup::ShowMergeConfirmation(const AccountPreview& current, const AccountPreview& other) {
  SetTexts("Generic.Account", Localization::GetTranslation("SignIn.WhichProfile"), "SignIn.OtherLost");
  ShowIcons(false, false);
  _buttonsNormalContainer->SetActive(false);
  _buttonsMergeContainer->SetActive(true);
  _option1MergeButton->Setup(current);
  _option2MergeButton->Setup(other);
  Show(false);
}

void SettingsPopup::ShowReload() {
  _isAfterMergeReload = true;
  SetTexts("Generic.Account", Localization::GetTranslation("SignIn.PleaseRestart"));
  ShowIcons(false, false);
  _buttonsContainer->SetActive(false);
  _closeButton->SetActive(false);
  Show(false);
}

void SettingsPopup::ShowOneButton(const char* title, const std::string& description, const char* button,
                                  bool isGood) {
  SetTexts(title, description);
  ShowIcons(isGood, !isGood);
  _buttonsMergeContainer->SetActive(false);
  _buttonsNormalContainer->SetActive(true);
  _option2NormalButton->SetActive(false);
  _option1NormalText->SetKey(button);
  Show(false);
}

void SettingsPopup::SetTexts(const char* title, const std::string& description, const char* subDescription) {
  _title->SetKey(title);
  _description->SetText(description);
  _subDescription->Owner().SetActive(subDescription != nullptr);
  if (subDescription) _subDescription->SetKey(subDescription);
}

void SettingsPopup::ShowIcons(bool success, bool fail) {
  _successIcon->SetActive(success);
  _failIcon->SetActive(fail);
}

void SettingsPopup::OnButtonClick(int result) {
  if (HasResult()) return;
  PopupResult = static_cast<Result>(result);
  Hide();
}

}  // namespace quillmoor
