#pragma once

#include <string>

#include "engine/Scene.h"

namespace engine {
class Label;
}

namespace quillmoor {

/// Covers the game while the store or a video is awaited, and tells why none came about.
class IAPLoadingOverlayManager : public engine::Component {
  WIRED
 public:
  /// None in tools, which sell nothing.
  static engine::Ref<IAPLoadingOverlayManager> Instance();

  /// The player need not wait for the store: `onLeft` hears who does not.
  void EnableOverlay(engine::Action<> onLeft);
  void DisableOverlay();
  void StopWaiting();
  /// Shows a text, by its key, until the player closes it.
  void Tell(const std::string& text);
  void TellNoVideo();
  /// One shows after all.
  void TakeBackNoVideo();
  bool IsShown() const { return overlay->IsActive(); }

 protected:
  void Awake() override;

 private:
  engine::Ref<engine::SceneObject> overlay, _waiting, _window;
  engine::Ref<engine::Label> _title, _message;
  bool _isAboutVideo = false;
  engine::Action<> _onLeft;
};

}  // namespace quillmoor
