#include "tests/game/flow/DeliveredGame.h"

#include <algorithm>

#include "engine/content/Catalogue.h"
#include "engine/ui/Box.h"
#include "engine/ui/Input.h"
#include "game/board/level/GameManager.h"
#include "game/core/SavedFiles.h"
#include "game/profile/NamePopup.h"
#include "services/phone/DesktopPhone.h"
#include "services/phone/ListedVibrator.h"
#include "services/phone/ThisPhone.h"
#include "services/publisher/FolderConfiguration.h"
#include "services/publisher/Tidewell.h"

namespace quillmoor {

using namespace engine;
using services::ThisPhone;
using services::Tidewell;

DeliveredGame::DeliveredGame(int seed) : random(seed) {
  SavedFiles::Preferences().Delete(NamePopup::saveKey);
}

void DeliveredGame::StartServices() {
  Tidewell::TheStore() = store = MakeLiving<services::LocalStore>(folder.Path());
  Tidewell::TheAds() = ads = MakeLiving<services::LocalAds>();
  Tidewell::TheConfiguration() = MakeLiving<services::FolderConfiguration>(
      folder.Path() + "/configuration", (Catalogue::Folder() / "configuration").string(),
      SafeFile(folder.Path(), "configuration.json"));
  ThisPhone::ThePhone() = MakeLiving<services::DesktopPhone>("quillmoor", "");
  ThisPhone::TheVibrator() = MakeLiving<services::ListedVibrator>();
  store->Open();
}

bool DeliveredGame::IsPlaying() {
  return IsLevelOpen() && GameManager::Instance()->state == GameManager::State::Playing;
}

DeliveredGame::ButtonList DeliveredGame::Buttons() {
  interface.LayOut();
  ButtonList all;
  for (const Ref<Button>& button : FindAll<Button>()) {
    const Ref<engine::Box> box = button->Owner().Find<engine::Box>();
    if (!box || !button->Owner().IsActiveInHierarchy() || !button->IsInteractable()) continue;
    const auto corners = box->Corners();
    const Vector2 middle = (corners[0] + corners[2]) * 0.5f;
    const Ref<engine::Box> hit = Input::BoxAt(middle);
    if (hit && (hit->Owner().Path() + "/").starts_with(button->Owner().Path() + "/"))
      all.emplace_back(button, middle);
  }
  return all;
}

void DeliveredGame::TapSomething() {
  auto buttons = Buttons();
  // Now and then the player wants to go on.
  const auto leadsOn = [](const auto& button) {
    const std::string path = button.first->Owner().Path();
    return path.ends_with("/play") || path.find("/play/") != path.npos || path.ends_with("/close") ||
           path.ends_with("Close") || path.find("ontinue") != path.npos;
  };
  if (random.Below(3) == 0 && std::ranges::any_of(buttons, leadsOn))
    std::erase_if(buttons, [&](const auto& button) { return !leadsOn(button); });
  TapOneOf(buttons);
}

void DeliveredGame::TapOneOf(const ButtonList& buttons) {
  Vector2 finger(static_cast<float>(random.Below(1080)), static_cast<float>(random.Below(1920)));
  _last = "somewhere";
  if (!buttons.empty()) {
    const auto& [button, place] =
        buttons[static_cast<size_t>(random.Below(static_cast<int>(buttons.size())))];
    finger = place;
    _last = button->Owner().Path();
  }
  constexpr float kLong = 4;  // for what wants to be held
  Input::Press(finger);
  Wait(_last.ends_with("shootButton") ? kLong : 0.05f);
  Input::Release(finger);
  Wait(0.6f);
}

std::string DeliveredGame::WhereAmI() {
  std::string all = "last tap: " + _last + "\n";
  for (const auto& [button, place] : Buttons()) all += button->Owner().Path() + "\n";
  return all;
}

}  // namespace quillmoor
