#pragma once

#include <string>

#include "engine/Scene.h"

namespace engine {
class Label;
class Slider;
}  // namespace engine

namespace quillmoor {

/// A bar that is told its numbers and says them: "3 / 10". Badges and banks fill it step by step.
class UIProgressBarSliced : public engine::Component {
  WIRED
 public:
  /// Without a maximum it is full as soon as there is anything.
  void SetProgress(int progress, int max);
  /// The share alone; the text stays.
  void SetProgress(float progress);
  void SetText(const std::string& text);
  void SetTextEnabled(bool value);

 private:
  engine::Ref<engine::Slider> _fill{engine::Optional};
  engine::Ref<engine::Label> _text{engine::Optional};
};

}  // namespace quillmoor
