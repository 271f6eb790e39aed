#include "engine/ui/Box.h"

#include "engine/ui/Interface.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Painter.h"

namespace engine {

COMPONENT(Box, Component)

void Box::Changed() {
  Owner().TouchTree();
}

Vector2 Box::Pivot() const {
  if (pivot) return *pivot;
  return anchor ? *anchor : Vector2(0.5f);
}

void Box::SetSize(Vector2 size) {
  _size = size;
}

std::array<Vector2, 4> Box::Corners() const {
  const Rect area = Area();
  const auto at = [this](float x, float y) { return Vector2(Transform().ToWorld({x, y, 0})); };
  return {at(area.min.x, area.min.y), at(area.min.x, area.max.y), at(area.max.x, area.max.y),
          at(area.max.x, area.min.y)};
}

Vector2 Box::ToLocal(Vector2 screenPoint) const {
  return Vector2(Transform().ToLocal(Vector3(screenPoint, 0)));
}

bool Box::Contains(Vector2 screenPoint) const {
  return Area().Contains(ToLocal(screenPoint));
}

Ref<Canvas> Box::FindCanvas() const {
  return Owner().FindAbove<Canvas>();
}

void Box::LayOutNow() {
  if (const Ref<Canvas> canvas = FindCanvas()) canvas->LayOut();
}

Motion<Vector2> Box::SizeTo(Vector2 size, float seconds) {
  const auto set = [this](Vector2 s) {
    width = Measure::Of(s.x);
    height = Measure::Of(s.y);
    Changed();
  };
  return Motion(Property{*this, [this] { return _size; }, set}, size, seconds);
}

const std::vector<Box*>& Box::Children() {
  if (_childrenVersion == Owner().ChildrenVersion()) return _children;
  _childrenVersion = Owner().ChildrenVersion();
  _children.clear();
  for (size_t i = 0; i < Owner().ChildCount(); ++i) {
    if (const Ref<Box> box = Owner().Child(i).Find<Box>()) _children.push_back(box.Get());
  }
  return _children;
}

void Box::Paint(Brush brush) {
  if (_group) {
    brush.opacity *= _group->Alpha();
    brush.isDimmed |= !_group->isInteractable && _group->isDimming;
    if (_group->isClipping) {
      const float unit = Brush::Scale(Transform().WorldMatrix());
      brush.ClipTo(Corners(), _group->clipRadius * unit, _group->clipFade * unit);
    }
  }
  if (brush.opacity <= 0.002f) return;
  for (size_t i = 0; i < _painters.size(); ++i) _painters[i]->Paint(brush, Area());
  for (Box* child : Children()) {
    if (child->Owner().IsActive()) child->Paint(brush);
  }
}

bool Box::CatchesTouches() const {
  return std::ranges::any_of(_painters, [](const Painter* painter) { return painter->CatchesTouches(); });
}

void Box::OnDestroy() {
  _painters.clear();
  _children.clear();
}

}  // namespace engine
