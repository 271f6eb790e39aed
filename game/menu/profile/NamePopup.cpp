#include "game/menu/profile/NamePopup.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/content/Template.h"
#include "game/core/SavedFiles.h"
#include "game/menu/profile/NicknameInputField.h"

namespace quillmoor {

using namespace engine;

COMPONENT(NamePopup, Component, _nickname)
OPERATIONS(NamePopup, Save, Hide)

Ref<NamePopup> NamePopup::TryShow() {
  Preferences& preferences = SavedFiles::Preferences();
  if (preferences.GetInt(saveKey) != 0) return {};
  preferences.SetInt(saveKey, 1);
  return Template::Load("names/name-popup")->Show().Find<NamePopup>();
}

void NamePopup::Awake() {
  Owner().GetOrAdd<ClipPlayer>().Play("clips/window-open");
}

void NamePopup::Save() {
  if (_isClosing) return;
  _nickname->SetPlayerNameFromInputField();
  for (const Ref<NicknameInputField>& other : FindAll<NicknameInputField>()) other->RefreshName();
  Hide();
}

void NamePopup::Hide() {
  if (!_isClosing) Close().Forget();
}

Task<> NamePopup::Close() {
  _isClosing = true;
  co_await CancelledBy(Life());
  co_await Owner().GetOrAdd<ClipPlayer>().PlayToEnd("clips/window-close");
  Destroy(Ref<SceneObject>(Owner()));
}

}  // namespace quillmoor
