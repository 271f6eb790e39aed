#include "game/ui/tooltips/TooltipVariantExplanation.h"

#include "engine/ui/Label.h"
#include "engine/ui/PictureView.h"

namespace quillmoor {

using namespace engine;

COMPONENT(TooltipVariantExplanation, Component, _icon, _title, _text)

void TooltipVariantExplanation::SetExplanation(const std::string& icon, const std::string& title,
                                               const std::string& text) {
  if (_icon) {
    _icon->SetPicture(icon);
    _icon->Owner().SetActive(!icon.empty());
  }
  _title->SetText(title);
  _title->Owner().SetActive(!title.empty());
  _text->SetText(text);
}

}  // namespace quillmoor
