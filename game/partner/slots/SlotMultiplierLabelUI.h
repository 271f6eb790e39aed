#pragma once

#include <string>

#include "engine/Scene.h"

namespace engine {
class Label;
}

namespace quillmoor {

/// One number on the strip of multipliers; the chosen one shines.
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
