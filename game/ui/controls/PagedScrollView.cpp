#include "game/ui/controls/PagedScrollView.h"

#include <cmath>

#include "engine/Arithmetic.h"
#include "engine/ui/Button.h"
#include "engine/ui/Interface.h"

namespace quillmoor {

using namespace engine;

COMPONENT(PagedScrollView, ScrollView, spacing, shrinkUnfocusedFactor, defaultPage, skipToDefaultOnEnable,
          scrollSnapTime, scrollMaxSpeed, dragThreshold, btnLeft, btnRight)
OPERATIONS(PagedScrollView, NextPage, PrevPage, ScrollToPage, SkipToPage, Rebuild)

float PagedScrollView::Width() const {
  return Owner().Find<Box>()->Size().x;
}

/// A page and the space beside it are as wide as the view.
float PagedScrollView::PositionOf(int page) const {
  return Width() * static_cast<float>(std::clamp(page, 0, std::max(0, pageCount() - 1)));
}

int PagedScrollView::PageAt(float position) const {
  if (_pages.empty() || Width() <= 0) return 0;
  return std::clamp(RoundToEven(position / Width()), 0, pageCount() - 1);
}

void PagedScrollView::SkipToPage(int page) {
  ScrollToPage(page);
  SetOffset(_scrollDesired);
  _glide.JumpTo(_scrollDesired);
}

void PagedScrollView::Rebuild() {
  LayPagesOut();
  SkipToPage(defaultPage);
}

void PagedScrollView::LayPagesOut() {
  Box& content = Content();
  content.LayOutNow();
  _builtWidth = Width();
  content.flow = Flow::Row;
  content.gap = spacing;
  content.padding.left = content.padding.right = spacing / 2;
  _pages.clear();
  for (const Ref<SceneObject>& page : content.Owner().Children()) {
    page->GetOrAdd<Box>().width = Measure::Of(std::max(0.0f, _builtWidth - spacing));
    if (page->IsActive()) _pages.push_back(page);
  }
  content.Changed();
  content.LayOutNow();
}

void PagedScrollView::OnEnable() {
  ScrollView::OnEnable();
  if (_builtWidth > 0 && skipToDefaultOnEnable) SkipToPage(defaultPage);
}

void PagedScrollView::OnDragStart(Touch& touch) {
  ScrollView::OnDragStart(touch);
  _posDragStart = touch.place.x;
  _pageDragStart = pageCurrent();
}

void PagedScrollView::OnDragEnd(Touch& touch) {
  ScrollView::OnDragEnd(touch);
  SetVelocity(0);
  _glide.JumpTo(Offset());
  int page = pageCurrent();
  const float way = touch.place.x - _posDragStart.value_or(touch.place.x);
  const bool isFar = std::abs(way) > dragThreshold * Interface::Current().Screen().x;
  if (isFar && page == _pageDragStart) page += way > 0 ? -1 : 1;
  ScrollToPage(page);
  _posDragStart.reset();
}

void PagedScrollView::Update() {
  if (IsDragged()) return ScrollView::Update();
  if (_builtWidth > 0) Glide();
}

void PagedScrollView::Glide() {
  constexpr float kThere = 5;
  if (std::abs(Offset() - _scrollDesired) < kThere) {
    _glide.JumpTo(_scrollDesired);
  } else {
    const Interface& screen = Interface::Current();
    _glide.value = Offset();
    _glide.Step(_scrollDesired, scrollSnapTime, scrollMaxSpeed * screen.Screen().x / screen.Unit(),
                Clock::RealDeltaTime());
  }
  SetOffset(_glide.value);
}

void PagedScrollView::LateUpdate() {
  if (Width() <= 0) Owner().Find<Box>()->LayOutNow();
  if (Width() <= 0) return;
  if (_builtWidth <= 0) {
    Rebuild();
  } else if (_builtWidth != Width()) {
    const int page = pageDesired();
    LayPagesOut();
    SkipToPage(page);
  }
  ShowPlace();
}

void PagedScrollView::ShowPlace() {
  for (int i = 0; i < pageCount(); ++i) {
    const Ref<SceneObject>& page = _pages[static_cast<size_t>(i)];
    if (!page) continue;
    const float away = std::min(1.0f, std::abs(PositionOf(i) - Offset()) / std::max(1.0f, Width() - spacing));
    Vector3 scale = page->Transform().LocalScale();
    scale.y = 1 + away * (shrinkUnfocusedFactor - 1);
    page->Transform().SetLocalScale(scale);
  }
  if (btnLeft) btnLeft->Owner().SetActive(pageCurrent() > 0);
  if (btnRight) btnRight->Owner().SetActive(pageCurrent() < pageCount() - 1);
}

}  // namespace quillmoor
