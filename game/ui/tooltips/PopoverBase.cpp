#include "game/ui/tooltips/PopoverBase.h"

#include <algorithm>

#include "engine/ui/Interface.h"
#include "game/ui/panels/MoveInOutUI.h"

namespace quillmoor {

using namespace engine;

COMPONENT(PopoverBase, Component, _moveInOut)

Task<> PopoverBase::PointToTarget(Ref<SceneObject> target, float margin, PointTo direction,
                                  Ref<SceneObject> caretTransform) {
  co_await CancelledBy(_pointing.Restart());
  co_await EndOfFrame();
  if (!target) co_return Owner().SetActive(false);
  Owner().Find<Box>()->LayOutNow();
  SceneTransform& place = Transform();
  place.SetPosition(EdgeOf(*target, direction));
  const Vector2 shift = ShiftIntoScreen(margin * Interface::Current().Unit());
  place.SetPosition(place.Position() + Vector3(shift, 0));
  if (caretTransform) KeepOnTarget(*caretTransform->Find<Box>(), direction, shift);
  _moveInOut->SetVisiblePosition();
  _moveInOut->HideAtOnce();
  _moveInOut->Show();
}

Vector3 PopoverBase::EdgeOf(SceneObject& target, PointTo side) {
  const Ref<Box> box = target.Find<Box>();
  if (!box) return target.Transform().Position();
  const Rect area = box->Area();
  const Vector2 middle = (area.min + area.max) * 0.5f;
  switch (side) {
    case PointTo::Left:
      return target.Transform().ToWorld({area.min.x, middle.y, 0});
    case PointTo::Right:
      return target.Transform().ToWorld({area.max.x, middle.y, 0});
    case PointTo::Top:
      return target.Transform().ToWorld({middle.x, area.max.y, 0});
    case PointTo::Bottom:
      return target.Transform().ToWorld({middle.x, area.min.y, 0});
  }
  return target.Transform().Position();
}

Vector2 PopoverBase::ShiftIntoScreen(float margin) const {
  // Use the final size, because the panel may still be popping up.
  const float unit = Interface::Current().Unit();
  const Box& box = *Owner().Find<Box>();
  // The padding, in which the carets are, may extend beyond the screen.
  const Rect area{box.Area().min + Vector2(box.padding.left, box.padding.bottom),
                  box.Area().max - Vector2(box.padding.right, box.padding.top)};
  const Vector2 place(Transform().Position());
  const Vector2 least = place + area.min * unit - Vector2(margin);
  const Vector2 most = place + area.max * unit + Vector2(margin) - Interface::Current().Screen();
  const auto shift = [](float low, float high) { return high > 0 ? -high : low < 0 ? -low : 0; };
  return {shift(least.x, most.x), shift(least.y, most.y)};
}

void PopoverBase::KeepOnTarget(Box& caret, PointTo direction, Vector2 shift) const {
  const Vector2 back = -shift / Interface::Current().Unit();
  // Keep the caret off the bubble's round corners.
  constexpr float kCorner = 100;
  const Vector2 room = glm::max(Owner().Find<Box>()->Size() * 0.5f - Vector2(kCorner), Vector2(0));
  const bool isBeside = direction == PointTo::Left || direction == PointTo::Right;
  const Vector3 along = isBeside ? Vector3(0, std::clamp(back.y, -room.y, room.y), 0)
                                 : Vector3(std::clamp(back.x, -room.x, room.x), 0, 0);
  caret.Transform().SetLocalPosition(along);
}

}  // namespace quillmoor
