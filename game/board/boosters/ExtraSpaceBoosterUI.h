#pragma once

#include "engine/Scene.h"

namespace engine {
class Label;
}

namespace quillmoor {

/// A text that tells an amount of extra spaces. With `changeText` another one takes its place while one extra
/// space counts as several.
class ExtraSpaceBoosterUI : public engine::Component {
  WIRED
 public:
  void Refresh();

 protected:
  void Start() override;

 private:
  engine::Ref<engine::Label> oldText, newText;
  bool changeText = false;
};

}  // namespace quillmoor
