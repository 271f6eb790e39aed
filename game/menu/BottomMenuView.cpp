#include "game/menu/BottomMenuView.h"

#include <algorithm>

#include "engine/ui/Box.h"
#include "game/menu/BottomBarTab.h"

namespace quillmoor {

using namespace engine;

COMPONENT(BottomMenuView, Component, _tabs, _selector, _explanation, _explainedSeconds)

void BottomMenuView::Start() {
  for (const Ref<BottomBarTab>& tab : _tabs) {
    tab->CheckIfLocked();
    if (tab->tabType != BottomBarTab::EBottomTab::HOME) continue;
    tab->SetSelectedView(true, true);
    tab->ShowView(true);
  }
  onClickBottomTab.Add({*this, &BottomMenuView::OnTabClicked});
}

void BottomMenuView::OnTabClicked(BottomBarTab& clickedTab) {
  for (const Ref<BottomBarTab>& tab : _tabs) {
    tab->SetSelectedView(tab->tabType == clickedTab.tabType, false);
    tab->ShowView(tab->tabType == clickedTab.tabType);
  }
}

Task<> BottomMenuView::MoveSelectorTo(Ref<SceneObject> graphic, float seconds) {
  SceneTransform& selector = _selector->Transform();
  const Vector3 place = selector.Position();
  const Vector3 there(graphic->Transform().Position().x, place.y, place.z);
  if (seconds <= 0) co_return selector.SetPosition(there);
  co_await selector.MoveTo(there, seconds).Ease(Ease::OutQuad);
}

Task<> BottomMenuView::ShowExplanation(Ref<BottomBarTab> tab) {
  co_await CancelledBy(_explaining.Restart());
  _explanation->SetActive(true);
  const Finally hidden([this] {
    if (_explanation) _explanation->SetActive(false);
  });
  SceneTransform& bubble = _explanation->Transform();
  bubble.SetLocalPosition(Vector3(0));
  _explanation->Find<Box>()->LayOutNow();
  // Above its tab, but within the bar.
  const float room = (Owner().Find<Box>()->Size().x - _explanation->Find<Box>()->Size().x) / 2 - 20;
  const float x = Transform().ToLocal(tab->Transform().Position()).x;
  bubble.SetLocalPosition({std::clamp(x, -room, room), 0, 0});
  bubble.SetLocalScale(0.6f);
  co_await bubble.ScaleTo(1, 0.25f).Ease(Ease::OutBack);
  co_await Seconds(_explainedSeconds);
  co_await bubble.ScaleTo(0, 0.12f).Ease(Ease::InQuad);
}

}  // namespace quillmoor
