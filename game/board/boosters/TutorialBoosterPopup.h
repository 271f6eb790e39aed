#pragma once

#include "game/data/BoosterType.h"
#include "game/ui/Popup.h"

namespace engine {
class Label;
class PictureView;
}  // namespace engine

namespace quillmoor {

class BoosterTrayButton;

/// Explains a booster in words and leads the player to use it for the first time. Whoever wants it opens it
/// over a level: `Template::Load("boosters/tutorial-booster")->Show()`, then `Setup`.
class TutorialBoosterPopup : public Popup {
  WIRED
 public:
  /// Until the player has read it, the booster is locked. The action runs once, when all is over.
  void Setup(BoosterType t, engine::Action<BoosterType> action);

  // For its buttons, in this order.
  /// The words give way to a hand over the booster's button. Once more, the button catches the eye again.
  void ActivateBoosterButton();
  /// As if the player had pressed the booster itself.
  void ForceActivateBooster();
  /// Without using it.
  void OnClick() { FinishTutorial(); }

 protected:
  void OnDestroy() override;

 private:
  void FinishTutorial();
  void Unlock();

  engine::Ref<engine::SceneObject> _dim, _words, _pointer, _button;  // the pointer holds the button
  engine::Ref<engine::Label> _tutorialTitle, _tutorialMessage;
  engine::Ref<engine::PictureView> _icon;
  engine::Ref<BoosterTrayButton> _boosterButton{engine::Optional};
  engine::Action<BoosterType> _callback;
  BoosterType _boosterType{};
};

}  // namespace quillmoor
