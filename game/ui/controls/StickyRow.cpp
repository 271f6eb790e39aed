#include "game/ui/controls/StickyRow.h"

#include <algorithm>

#include "engine/ui/RecycledList.h"

namespace quillmoor {

using namespace engine;

COMPONENT(StickyRow, Component, _list)

namespace {

/// Passes drags on to a list that does not contain its object.
class ListDrag : public TouchTarget {
 public:
  Ref<ScrollView> list;

  bool IsDraggable() const override { return true; }
  void OnTouchDown(Touch&) override { list->Stop(); }
  void OnDragStart(Touch& touch) override { list->OnDragStart(touch); }
  void OnDrag(Touch& touch) override { list->OnDrag(touch); }
  void OnDragEnd(Touch& touch) override { list->OnDragEnd(touch); }
};

}  // namespace

/// Adds the `ListDrag` behind the row's own button, if it has one, because taps go to the first target.
void StickyRow::Awake() {
  Owner().Add<ListDrag>().list = _list->Owner().Find<ScrollView>();
}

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
