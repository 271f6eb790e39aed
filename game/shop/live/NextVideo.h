#pragma once

#include "game/ui/Popup.h"

namespace engine {
class Label;
}

namespace quillmoor {

/// Covers the game between the videos of one price, until the next one has loaded: the player sees that it
/// comes, or that none does, and can leave.
class NextVideo : public Popup {
  WIRED
 public:
  /// True as soon as the video can be shown; false when none comes or the player has left.
  static engine::Task<bool> WaitFor(int number, int count);

 private:
  bool IsOpen() const { return isVisible() && !IsHiding(); }
  void TellThatNoneComes();

  engine::Ref<engine::Label> _text;
  engine::Ref<engine::SceneObject> _friends;
  float _patience = 15;  // seconds
};

}  // namespace quillmoor
