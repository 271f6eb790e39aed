#pragma once

#include "game/ui/Popup.h"
#include "services/publisher/Ads.h"

namespace engine {
class Label;
}

namespace quillmoor {

/// Covers the game between the videos of one price, until the next one shows: the player sees that it comes,
/// or that none does, and can leave.
class NextVideo : public Popup {
  WIRED
 public:
  /// True as soon as the video can be shown; false when none comes or the player has left.
  static engine::Task<bool> WaitFor(int number, int count);

 protected:
  void Awake() override;

 private:
  bool IsOpen() const { return isVisible() && !IsHiding(); }
  engine::Task<> WaitForPicture();
  void TellThatNoneComes();
  void OnImpression(services::AdImpression ad);

  engine::Ref<engine::Label> _text;
  engine::Ref<engine::SceneObject> _friends;
  float _patience = 15;  // seconds until it is loaded, and as many until it shows
};

}  // namespace quillmoor
