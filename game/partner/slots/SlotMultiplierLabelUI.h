#pragma once

#include <string>

#include "engine/Scene.h"

namespace engine {
class Label;
}

namespace quillmoor {

/// Label for one multiplier of the selector. The selected one is highlighted.
class SlotMultiplierLabelUI : public engine::Component {
  REFLECTED
 public:
  void SetLabel(const std::string& text);
  void SetFocus(bool isActive);
  bool IsFocus() const { return _isFocus; }

 private:
  engine::Ref<engine::Label> _textOn, _textOff;
  bool _isFocus = false;
};

}  // namespace quillmoor
