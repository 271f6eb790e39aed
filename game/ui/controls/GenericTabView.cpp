#include "game/ui/controls/GenericTabView.h"

#include "game/ui/controls/GenericButton.h"

namespace quillmoor {

using namespace engine;

COMPONENT(GenericTabView, Component, _tabButtons)
OPERATIONS(GenericTabView, SetActiveTab)

void GenericTabView::Awake() {
  for (const Ref<GenericButton>& tab : _tabButtons) {
    tab->ignoreStateTransitions = true;
    tab->animate = false;
    tab->onClick.Add({*this, [this, tab] { Select(tab); }});
    tab->SetAsDisabled();
  }
}

Ref<GenericButton> GenericTabView::TabAt(int index) const {
  const bool isKnown = index >= 0 && index < static_cast<int>(_tabButtons.size());
  return isKnown ? _tabButtons[static_cast<size_t>(index)] : Ref<GenericButton>();
}

void GenericTabView::Subscribe(int btnIndex, Action<> onClick) {
  if (const Ref<GenericButton> tab = TabAt(btnIndex)) tab->onClick.Add(std::move(onClick));
}

void GenericTabView::Unsubscribe(int btnIndex, const Action<>& onClick) {
  if (const Ref<GenericButton> tab = TabAt(btnIndex)) tab->onClick.Remove(onClick);
}

void GenericTabView::SetActiveTab(int index) {
  if (const Ref<GenericButton> tab = TabAt(index)) tab->onClick();
}

void GenericTabView::Select(Ref<GenericButton> tab) {
  if (tab == _activeTab) return;
  if (_activeTab) {
    _activeTab->SetInteractable(true);
    _activeTab->SetAsDisabled();
  }
  _activeTab = tab;
  tab->SetAsEnabled();
  tab->SetInteractable(false);
}

}  // namespace quillmoor
