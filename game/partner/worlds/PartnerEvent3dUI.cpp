#include "game/partner/worlds/PartnerEvent3dUI.h"

#include <utility>

#include "engine/content/Template.h"
#include "engine/world/Camera.h"
#include "game/partner/PartnerEventManager.h"
#include "game/partner/worlds/PartnerEvent3DMainPopup.h"
#include "game/partner/worlds/PartnerEvent3DSlotPopup.h"

namespace quillmoor {

using namespace engine;

COMPONENT(PartnerEvent3dUI, Component, _showDelay, _hideDelay)

void PartnerEvent3dUI::Awake() {
  MakeViews();
  PartnerEventManager::onEventViewChange.Add({*this, [this] { MakeViews(); }});
}

/// Replaces the 3D scenes if the theme has changed. For a theme that this version does not know, each
/// response of the server raises `onEventViewChange`, even while one of them is shown.
void PartnerEvent3dUI::MakeViews() {
  const auto look = PartnerEventManager::GetCurrentEventView();
  if (std::exchange(_theme, look) == look) return;
  if (_mainView) Destroy(std::exchange(_mainView, nullptr)->Owner());
  if (_slotView) Destroy(std::exchange(_slotView, nullptr)->Owner());
  if (!look) return;
  _mainView = Template::Load(look->mainViewTemplate)->Show(Owner()).Find<PartnerEvent3DMainPopup>();
  _slotView = Template::Load(look->slotViewTemplate)->Show(Owner()).Find<PartnerEvent3DSlotPopup>();
}

void PartnerEvent3dUI::ShowMainView(const std::vector<ProgressElementData>& elementData,
                                    const std::array<int, 4>& stages) {
  if (!_mainView) return;
  Show(true).Forget();
  _mainView->SetProgress(elementData, stages);
  _mainView->Show(true);
  _slotView->Show(false);
}

void PartnerEvent3dUI::ShowSlotView(const ProgressElementData& elementData, int stage) {
  if (!_slotView) return;
  Show(true).Forget();
  _slotView->SetElement(elementData, stage);
  _slotView->Show(true);
  _mainView->Show(false);
}

void PartnerEvent3dUI::UpdateProgress(int stage) {
  if (_slotView) _slotView->UpdateProgress(stage, true);
}

void PartnerEvent3dUI::Hide() {
  Show(false).Forget();
  if (_mainView) _mainView->Show(false);
  if (_slotView) _slotView->Show(false);
}

/// Switches between the menu and the 3D scenes after a delay. A later call replaces one that is still
/// waiting.
Task<> PartnerEvent3dUI::Show(bool show) {
  co_await CancelledBy(_switching.Restart());
  const float delay = show ? _showDelay : _hideDelay;
  if (delay > 0) co_await RealSeconds(delay);
  ShowMenu(!show);
}

void PartnerEvent3dUI::ShowMenu(bool show) {
  if (show) {
    if (_defaultCamera) std::exchange(_defaultCamera, nullptr)->SetEnabled(true);
  } else if (!_defaultCamera) {
    _defaultCamera = Camera::Main();
    if (_defaultCamera) _defaultCamera->SetEnabled(false);
  }
}

void PartnerEvent3dUI::OnDisable() {
  _switching.Cancel();
  ShowMenu(true);
}

}  // namespace quillmoor
