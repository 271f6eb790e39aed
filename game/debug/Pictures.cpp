#include "game/debug/Pictures.h"

#include <cstdio>

#include "engine/app/App.h"
#include "game/board/FirstLevel.h"
#include "game/core/localization/Localization.h"
#include "game/core/notifications/PermissionRequestPanel.h"
#include "game/menu/SettingsPopup.h"

namespace quillmoor {

using namespace engine;

namespace {

constexpr float kFrame = 1 / 60.0f;

void Wait(App& app, float seconds) {
  for (float time = 0; time < seconds; time += kFrame) app.RunLogic(kFrame);
}

bool SaveOne(App& app, const std::filesystem::path& folder, const char* name) {
  const std::filesystem::path file = folder / (std::string(name) + ".png");
  if (!app.TakePicture().SavePng(file)) return false;
  std::printf("%s\n", file.c_str());
  return true;
}

}  // namespace

int Pictures::Save(const std::filesystem::path& folder) {
  std::error_code error;
  std::filesystem::create_directories(folder, error);
  if (error) {
    std::fprintf(stderr, "I cannot make the folder %s: %s.\n", folder.c_str(), error.message().c_str());
    return 1;
  }
  App app({.title = "Quillmoor", .size = {1080, 1920}, .isHidden = true});
  Scenes::Load("GameScene");
  Wait(app, 1.2f);
  const Ref<FirstLevel> level = FindAll<FirstLevel>().at(0);
  level->Tap({2, 8});
  Wait(app, 0.17f);
  bool isSaved = SaveOne(app, folder, "level");
  Wait(app, 1);
  level->OpenSettings();
  Wait(app, 0.8f);
  isSaved &= SaveOne(app, folder, "settings");
  FindFirst<SettingsPopup>()->Hide();
  Wait(app, 0.5f);
  PermissionRequestPanel::Show(Localization::GetTranslation("Notifications.Lives.Context"));
  Wait(app, 0.8f);
  isSaved &= SaveOne(app, folder, "permission");
  return isSaved ? 0 : 1;
}

}  // namespace quillmoor
