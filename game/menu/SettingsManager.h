#pragma once

#include "engine/Scene.h"

namespace engine {
class Toggle;
}  // namespace engine

namespace quillmoor {

/// The window in which the player switches sound and vibration, and finds help.
class SettingsManager : public engine::Component {
  WIRED
 public:
  /// Closes the window. A second tap while it closes does nothing.
  void Hide();

 protected:
  void Awake() override;
  void Start() override;

 private:
  engine::Task<> Close();
  void SwitchHaptic(bool isOn);
  engine::Ref<engine::Toggle> _sound, _haptic;
  bool _isClosing = false;
};

}  // namespace quillmoor
