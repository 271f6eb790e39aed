#include "game/ui/controls/StickyRow.h"

#include <algorithm>

#include "engine/ui/RecycledList.h"

namespace quillmoor {

using namespace engine;

COMPONENT(StickyRow, Component, _list)

void StickyRow::CentreList() {
  ScrollView& view = *_list->Owner().Find<ScrollView>();
  view.SetVelocity(0);
  view.SetOffset(std::clamp(_list->MiddleOf(place) - view.ViewLength() / 2, 0.0f, view.Range()));
}

void StickyRow::LateUpdate() {
  const ScrollView& view = *_list->Owner().Find<ScrollView>();
  const float reach = std::max(0.0f, (view.ViewLength() - Owner().Find<Box>()->Size().y) / 2);
  const float fromTop = _list->MiddleOf(place) - view.Offset();
  const Vector3 now = Transform().LocalPosition();
  Transform().SetLocalPosition({now.x, std::clamp(view.ViewLength() / 2 - fromTop, -reach, reach), now.z});
}

}  // namespace quillmoor
