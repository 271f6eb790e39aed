#pragma once

#include <string>

#include "engine/Scene.h"

namespace engine {
class Label;
class PictureView;
}  // namespace engine

namespace quillmoor {

/// Contents of a tooltip with an optional image, an optional title, and a text.
class TooltipVariantExplanation : public engine::Component {
  REFLECTED
 public:
  /// An empty `icon` or `title` is hidden.
  void SetExplanation(const std::string& icon, const std::string& title, const std::string& text);

 private:
  engine::Ref<engine::PictureView> _icon{engine::Optional};
  engine::Ref<engine::Label> _title, _text;
};

}  // namespace quillmoor
