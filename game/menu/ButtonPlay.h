#pragma once

#include <vector>

#include "engine/Scene.h"

namespace engine {
class Button;
class Label;
}  // namespace engine

namespace quillmoor {

class UnlimitedBoosterTag;

/// The menu's largest button: it names the next level, warns of a hard one and starts it.
class ButtonPlay : public engine::Component {
  WIRED
 public:
  void OnClick();
  /// Somebody has tapped it while the menu was busy, and need not tap again.
  bool HasEarlyTap() const;
  void AnswerEarlyTap();
  /// Rewards have flown to the button: it bounces after so many seconds.
  void CollectFX(int delay);

  /// Unlimited boosters fly to it.
  engine::Ref<UnlimitedBoosterTag> unlimitedBoosterTag;

  bool isInteractible() const;

 protected:
  void Start() override;

 private:
  engine::Task<> FollowLevel();
  void SetState();
  std::vector<engine::Ref<engine::Button>> _buttons;
  std::vector<engine::Ref<engine::Label>> _levelNumberTexts;
  engine::Ref<engine::SceneObject> easyContainer, hardContainer, superHardContainer, _collectFX;
};

}  // namespace quillmoor
