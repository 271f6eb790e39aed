#include "game/debug/Pictures.h"

#include <cstdio>

#include "engine/app/App.h"
#include "game/board/Grid.h"
#include "game/data/PlayerProfile.h"
#include "game/data/config/RemoteConfigsLoader.h"
#include "game/levels/LevelLoader.h"
#include "game/levels/MapData.h"
#include "game/play/GameManager.h"
#include "game/play/LevelHud.h"

namespace quillmoor {

using namespace engine;

namespace {

constexpr float kFrame = 1 / 60.0f;

/// Opens the screens and saves what they show.
class Album {
 public:
  explicit Album(std::filesystem::path folder) : _folder(std::move(folder)) {}

  void Wait(float seconds) {
    for (float time = 0; time < seconds; time += kFrame) _app.RunLogic(kFrame);
  }
  void Save(const std::string& name) {
    const std::filesystem::path file = _folder / (name + ".png");
    _isSaved &= _app.TakePicture().SavePng(file);
    if (_isSaved) std::printf("%s\n", file.c_str());
  }
  void OpenStage(const std::string& stage) {
    LevelLoader::draftedStageData = {MapData::Load("levels/" + stage), 7};
    OpenLevel(1);
    LevelLoader::draftedStageData = {};
  }
  void OpenLevel(int number) {
    LevelLoader::chosenLevel = number;
    Scenes::Load("GameScene");
    Wait(1.5f);
  }
  void OpenMenu(int level) {
    PlayerProfile& profile = PlayerProfile::Instance();
    profile.levelData().levelNum = level - 1;
    profile.currencyData().coins = level * 50;
    Scenes::Load("MainMenu");
    Wait(2);
  }
  void OpenStart() {
    Scenes::Load("SetupScene");
    Wait(0.3f);
  }
  /// How it is once missions and collections have opened.
  void OpenLaterMenu() {
    RemoteConfigsLoader::missionsRemoteConfig.isEnabled = true;
    RemoteConfigsLoader::collectionsRemoteConfig.isEnabled = true;
    OpenMenu(27);
  }
  /// The first blocks that can go.
  void Tap(int count) {
    GameManager& game = *GameManager::Instance();
    for (const Ref<Block>& block : Block::Blocks(game.grid->activeBlocks)) {
      if (count == 0) return;
      if (block->state() != Block::State::Start || !game.grid->GetOpenPath(*block)) continue;
      game.TappedBlock(*block, false);
      --count;
      Wait(0.12f);
    }
  }
  bool IsSaved() const { return _isSaved; }

 private:
  App _app{{.title = "Quillmoor", .size = {1080, 1920}, .isHidden = true}};
  std::filesystem::path _folder;
  bool _isSaved = true;
};

}  // namespace

int Pictures::Save(const std::filesystem::path& folder) {
  std::error_code error;
  std::filesystem::create_directories(folder, error);
  if (error) {
    std::fprintf(stderr, "I cannot make the folder %s: %s.\n", folder.c_str(), error.message().c_str());
    return 1;
  }
  Album album(folder);
  album.OpenMenu(1);
  album.Save("menu");
  album.OpenLaterMenu();
  album.Save("menu-later");
  album.Wait(6);
  album.Save("menu-later-2");
  album.OpenStart();
  album.Save("start");

  for (const char* stage : {"hello", "first-barrels", "first-key", "ice-ring", "pin-towers", "glue-trains",
                            "organ", "parcels", "first-bomb", "bus-stop", "vault"}) {
    album.OpenStage(stage);
    album.Tap(3);
    album.Save(stage);
  }
  FindAll<LevelHud>().at(0)->OpenSettings();
  album.Wait(0.8f);
  album.Save("settings");
  album.OpenLevel(1);
  GameManager::Instance()->WinLevel();
  album.Wait(1.2f);
  album.Save("won");
  album.OpenLevel(2);
  GameManager::Instance()->Lose();
  album.Wait(1.2f);
  album.Save("lost");
  return album.IsSaved() ? 0 : 1;
}

}  // namespace quillmoor
