#include "engine/ui/Toggle.h"

#include "engine/ui/LookPainter.h"

namespace engine {

COMPONENT(Toggle, Button, _isOn, _onLook, _offLook)

void Toggle::Awake() {
  onClick.Add({*this, [this] { SetOn(!_isOn); }});
  ShowOn(_isOn);
}

void Toggle::SetOn(bool isOn) {
  if (isOn == _isOn) return;
  ShowOn(isOn);
  onChanged(isOn);
}

void Toggle::ShowOn(bool isOn) {
  _isOn = isOn;
  if (const Ref<LookPainter> look = Owner().Find<LookPainter>()) look->SetLook(isOn ? _onLook : _offLook);
}

}  // namespace engine
