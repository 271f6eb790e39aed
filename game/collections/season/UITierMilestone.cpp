#include "game/collections/season/UITierMilestone.h"

#include "engine/ui/Label.h"
#include "engine/ui/LookPainter.h"

namespace quillmoor {

COMPONENT(UITierMilestone, engine::Component, _ground, _text, _dot, _reachedLook, _aheadLook)

void UITierMilestone::Show(int tier, bool isReached) {
  _ground->SetLook(isReached ? _reachedLook : _aheadLook);
  _dot->SetActive(tier < 1);
  _text->SetText(tier < 1 ? "" : engine::ToText(tier));
}

}  // namespace quillmoor
