#pragma once

#include <string>
#include <vector>

#include "engine/Scene.h"

namespace engine {
class Label;
}

namespace quillmoor {

/// Text of a tutorial step. It does not cover the highlighted objects.
class TutorialText : public engine::Component {
  REFLECTED
 public:
  /// `position` is relative to the middle of the screen; `parameters` are the keys for the placeholders in
  /// the text.
  void Setup(engine::Vector2 position, const std::string& localizationKey,
             const std::vector<std::string>& parameters);
  void SetText(const std::string& localizationKey, const std::vector<std::string>& parameters);
  /// Moves above or below this area of the screen when it would cover it.
  void KeepClearOf(engine::Rect area);

 private:
  engine::Ref<engine::Label> _text;
  float _gap = 40;
  engine::Vector2 _position{0};
};

}  // namespace quillmoor
