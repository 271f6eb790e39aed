#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// The row of wins on the play button. Each wand has a bar of its own; the one that the publisher has chosen
/// shows itself as soon as the player has something to see there.
class IMagicWandUIBar : public engine::Component {
  WIRED
 public:
  /// None outside the menu.
  static engine::Ref<IMagicWandUIBar> Current();

  /// The last level has changed the row.
  bool hasPendingAnimation() const;
  /// Shows the change. Afterwards the player has seen all.
  engine::Task<> AnimateAsync();
  /// Shows or hides itself.
  void Prepare();

 protected:
  void Update() override;
  virtual bool IsChosen() const { return false; }
  virtual void Draw() {}
  virtual engine::Task<> Animate() { co_return; }

 private:
  bool IsWanted() const;

  engine::Ref<engine::SceneObject> _bar;
  int _drawnWins = -1;
  bool _isAnimating = false;
};

}  // namespace quillmoor
