#pragma once

#include <memory>
#include <string>

#include "game/core/SingletonBehaviour.h"
#include "game/menu/entrance/MenuSteps.h"

namespace quillmoor {

class ButtonPlay;
class ErrorPopup;
class PartnerEventUI;
class Popup;
class PopupParameters;

/// The main menu: the popups that open in it, one after another, and the ways out. What it does by itself
/// when the player comes stands in `content/menu/entrance.xml`. Each visit has its own.
class MainMenuController : public SingletonBehaviour<MainMenuController> {
  WIRED
 public:
  /// None outside the menu. Rewards fly to it.
  static engine::Ref<ButtonPlay> PlayButton();

  /// False while the menu still does things by itself.
  bool initialQueueFinished = false;
  /// Something has the player's attention already, so that no lesson begins on this visit.
  bool popupShown = false;
  /// Prices and offers may look different now.
  engine::Event<> MainMenuUpdated;

  /// All that the menu does by itself, until the popups can open.
  engine::Task<> RunSteps(MenuSteps::Visit visit);
  /// Something has changed since the player came: this step has its turn once more, after a lesson that runs.
  void Repeat(engine::Ref<MenuStep> step);

  // Popups, one after another, as soon as the steps are through.
  void QueuePopup(Popup& popup, const PopupParameters& parameters, int priority);
  /// Makes the popup from the template of this address.
  void QueuePopup(const std::string& popupId, int priority);
  void StartQueue();
  /// Also between two popups, when the menu can be seen for a moment.
  bool HasPopups() const;

  /// The screens of the partner event. They are made when somebody needs them.
  engine::Ref<PartnerEventUI> partnerEventUi();
  /// Says that there is no connection.
  engine::Ref<ErrorPopup> errorPopup();

  /// Pages of the menu lie here, behind its bar.
  engine::Ref<engine::SceneObject> ScreenPopup() const { return _screenPopup; }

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
  void Awake() override;

 private:
  engine::Task<> RepeatAfterLesson(engine::Ref<MenuStep> step);
  engine::Task<> OnQueueFinish();

  engine::Ref<ButtonPlay> _buttonPlay;
  engine::Ref<engine::SceneObject> _screenPopup;
  engine::Ref<PartnerEventUI> _partnerEventUi{engine::Optional};
  engine::Ref<ErrorPopup> _errorPopup{engine::Optional};
  std::shared_ptr<PopupQueue> _popupQueue;
};

}  // namespace quillmoor
