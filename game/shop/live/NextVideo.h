#pragma once

#include "game/ui/Popup.h"

namespace engine {
class Label;
}

namespace quillmoor {

/// Popup between the videos that the player watches to pay for one offer, while the next one loads. It says
/// that a video is loading, or that none is available. The player can close it.
class NextVideo : public Popup {
  REFLECTED
 public:
  /// Returns true as soon as the next video can be shown; false if none is available or the player has closed
  /// the popup.
  static engine::Task<bool> WaitFor(int number, int count);

 private:
  bool IsOpen() const { return isVisible() && !IsHiding(); }
  void ShowNoVideoMessage();

  engine::Ref<engine::Label> _text;
  engine::Ref<engine::SceneObject> _friends;
  float _timeout = 15;  // seconds
};

}  // namespace quillmoor
