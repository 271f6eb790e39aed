#pragma once

#include "game/core/SingletonBehaviour.h"

namespace quillmoor {

class ButtonPlay;

/// The main menu: what wakes up when the player comes, what flies in from the last level, and the ways out of
/// it. Each visit has its own.
class MainMenuController : public SingletonBehaviour<MainMenuController> {
  WIRED
 public:
  /// None outside the menu. Rewards fly to it.
  static engine::Ref<ButtonPlay> PlayButton();

  /// False while the menu's own popups are still being queued.
  bool initialQueueFinished = false;

  // The steps at the entrance, in their order.
  void OnMainMenuEnter();
  void CheckNotifications();

  // Ways out of the menu.
  /// The next level, or the lives window when the player has none.
  void Play();
  void PlayBusMiniGame();
  void PlayAllStarArenaGame();
  void PrepareForPlayMode();
  void OpenSettings();
  void OpenLives();
  void OpenShop();

 protected:
  bool dontDestroyOnLoad() const override { return false; }

 private:
  engine::Ref<ButtonPlay> _buttonPlay;
  engine::Ref<engine::SceneObject> _settings{engine::Optional};
};

}  // namespace quillmoor
