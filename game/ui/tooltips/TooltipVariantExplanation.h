#pragma once

#include <string>

#include "engine/Scene.h"

namespace engine {
class Label;
class PictureView;
}  // namespace engine

namespace quillmoor {

/// What a tooltip shows to explain something: maybe a picture, a title and a text.
class TooltipVariantExplanation : public engine::Component {
  REFLECTED
 public:
  /// An empty one hides the picture or the title.
  void SetExplanation(const std::string& icon, const std::string& title, const std::string& text);

 private:
  engine::Ref<engine::PictureView> _icon{engine::Optional};
  engine::Ref<engine::Label> _title, _text;
};

}  // namespace quillmoor
