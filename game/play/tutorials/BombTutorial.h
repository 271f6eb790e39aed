#pragma once

#include "engine/Scene.h"

namespace engine {
class Sun;
}

namespace quillmoor {

/// Darkens a stage with bombs when it begins, so that the bombs stand out. In the first level with bombs,
/// also explains what they do.
class BombTutorial : public engine::Component {
  REFLECTED
 public:
  /// Shows the next text, or ends the tutorial.
  void TappedScreen();
  /// For developers: makes the tutorial appear again in the next level with bombs.
  static void Menu_ResetSaveData();

 protected:
  void Awake() override;

 private:
  void OnStageStarted();
  engine::Task<> ShowTutorial();
  engine::Task<> AllowStep();
  engine::Task<> FadeLightIn();
  void Darken();
  static void Grow(engine::Ref<engine::SceneObject> text);

  engine::Ref<engine::SceneObject> bombTutorialText1, bombTutorialText2, tapToContinueText, tutorialBack;
  engine::Ref<engine::Sun> _mainLight{engine::Optional};
  float _startIntensity = 0;
  bool _showingTutorial = false, _canStep = false;
  int _tutorialStep = 0;
};

}  // namespace quillmoor
