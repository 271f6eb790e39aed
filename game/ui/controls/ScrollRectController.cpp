#include "game/ui/controls/ScrollRectController.h"

#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"

namespace quillmoor {

using namespace engine;

COMPONENT(ScrollRectController, Component, _maxPopupHeight)

void ScrollRectController::OnEnable() {
  _fittedVersion = UINT32_MAX;
}

void ScrollRectController::LateUpdate() {
  const Ref<ScrollView> view = Owner().Find<ScrollView>();
  if (!view) return;
  Box& box = Owner().GetOrAdd<Box>();
  box.LayOutNow();
  const uint32_t version = view->Content().Owner().TreeVersion();
  if (version == _fittedVersion && box.Size().x == _fittedWidth) return;
  FitHeight();
  _fittedVersion = version;
  _fittedWidth = box.Size().x;
}

void ScrollRectController::FitHeight() {
  const Ref<ScrollView> view = Owner().Find<ScrollView>();
  Box& box = *Owner().Find<Box>();
  const float wanted = Layout::HeightAt(view->Content(), box.Size().x);
  view->canScroll = wanted > _maxPopupHeight;
  if (!view->canScroll) view->SetOffset(0);
  box.height = Measure::Of(std::min(wanted, _maxPopupHeight));
  box.Changed();
  box.LayOutNow();
}

}  // namespace quillmoor
