#pragma once

#include <optional>

#include "engine/ui/Interface.h"
#include "game/data/PlayerProfile.h"
#include "server/GameServer.h"
#include "services/web/LocalWeb.h"
#include "tests/engine/Game.h"
#include "tests/engine/files/TemporaryFolder.h"
#include "tests/engine/ui/GamePictures.h"

namespace quillmoor {

/// The whole game without a picture, from its start on; the server runs inside.
class RoadGame : public engine::GameTest {
 protected:
  RoadGame();
  ~RoadGame() override;

  void Start(server::Trouble serverTrouble = server::Trouble::None,
             services::WebTrouble webTrouble = services::WebTrouble::None);
  /// The phone and the publisher, for tests that need them.
  virtual void StartServices() {}
  /// The program ends.
  void End();
  /// It is gone without having heard of it.
  void Drop();
  /// After each frame.
  virtual void OnFrame() {}
  /// Game time until something is true; a minute stands for never.
  float SecondsUntil(const std::function<bool()>& test);
  void Wait(float seconds);
  /// Taps until the level ends, or something is true; of a hundred taps, so many are blind. Answers how many
  /// blocks were sent off.
  int PlayBoard(
      int slips, int seed, const std::function<bool()>& isEnough = [] { return false; });
  /// Where a reward lands that flies to its counter.
  engine::Vector3 LandingPlace();
  /// From the start into the player's level of this number, counted from 1.
  void OpenLevel(int number);
  /// A finger on the middle of what has this name. Answers whether it hit: something else may lie in front.
  bool Tap(const std::string& name);
  /// The finger stays where it is told to be, until `Input::Release`.
  std::optional<engine::Vector2> Press(const std::string& name);
  /// Switched on, on the screen.
  bool IsThere(const std::string& name);

  static bool IsMenuOpen();
  static bool IsLevelOpen();
  static PlayerProfile& Profile() { return PlayerProfile::Instance(); }

  engine::TemporaryFolder folder;
  std::shared_ptr<services::LocalWeb> web = engine::MakeLiving<services::LocalWeb>();
  engine::Interface interface {
    {1080, 1920}, engine::GamePictures()
  };

 private:
  void Frame(float seconds);
};

}  // namespace quillmoor
