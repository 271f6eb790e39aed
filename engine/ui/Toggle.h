#pragma once

#include "engine/ui/Button.h"

namespace engine {

/// Button that is switched on and off by clicks. Its look shows the state.
class Toggle : public Button {
  REFLECTED
 public:
  bool IsOn() const { return _isOn; }
  void SetOn(bool isOn);
  /// Like `SetOn`, but does not raise `onChanged`.
  void ShowOn(bool isOn);
  Event<bool> onChanged;

 protected:
  void Awake() override;

 private:
  bool _isOn = true;
  std::string _onLook = "green", _offLook = "grey";
};

}  // namespace engine
