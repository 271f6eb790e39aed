#include "game/shop/kit/IAPLoadingOverlayManager.h"

#include "engine/ui/Label.h"
#include "game/core/localization/Localization.h"

namespace quillmoor {

using namespace engine;

COMPONENT(IAPLoadingOverlayManager, Component, overlay, _waiting, _window, _title, _message)
OPERATIONS(IAPLoadingOverlayManager, DisableOverlay, StopWaiting)

namespace {
Ref<IAPLoadingOverlayManager> instance;
}

Ref<IAPLoadingOverlayManager> IAPLoadingOverlayManager::Instance() {
  return instance;
}

void IAPLoadingOverlayManager::Awake() {
  instance = *this;
  Scenes::KeepAlways(Owner());
  overlay->SetActive(false);
}

void IAPLoadingOverlayManager::EnableOverlay(Action<> onLeft) {
  _onLeft = std::move(onLeft);
  Log::Information("Purchase initiated: Loading Overlay Enabled");
  _waiting->SetActive(true);
  _window->SetActive(false);
  overlay->SetActive(true);
}

void IAPLoadingOverlayManager::DisableOverlay() {
  if (!IsShown()) return;
  Log::Information("Purchase ended: Loading Overlay Disabled");
  overlay->SetActive(false);
}

void IAPLoadingOverlayManager::StopWaiting() {
  DisableOverlay();
  _onLeft();
}

void IAPLoadingOverlayManager::ShowMessage(const std::string& text) {
  _isAboutVideo = false;
  _title->SetKey("Menu.Shop");
  _message->SetText(Localization::GetTranslation(text));
  _waiting->SetActive(false);
  _window->SetActive(true);
  overlay->SetActive(true);
}

void IAPLoadingOverlayManager::ShowNoVideoMessage() {
  ShowMessage("Videos.None");
  _isAboutVideo = true;
  _title->SetKey("RVMeter.Title");
}

void IAPLoadingOverlayManager::CloseNoVideoMessage() {
  if (_isAboutVideo && _window->IsActive()) DisableOverlay();
}

}  // namespace quillmoor
