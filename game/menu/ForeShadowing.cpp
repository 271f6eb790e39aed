#include "game/menu/ForeShadowing.h"

#include <algorithm>

#include "game/data/config/RemoteConfigsLoader.h"
#include "game/data/config/meta/MainMenuForeshadowingRemoteConfig.h"
#include "game/ui/widgets/IForeShadowing.h"
#include "services/publisher/Tidewell.h"

namespace quillmoor {

using namespace engine;

COMPONENT(ForeShadowing, Component, _foreShadowingWidgets)

void ForeShadowing::TrackAnalytics(const std::string& widgetName) {
  services::Tidewell::TrackCustomEvent(ONCLICK_EVENT_NAME, {{"widget_name", widgetName}});
}

void ForeShadowing::Init() {
  if (!RemoteConfigsLoader::mainMenuForeshadowingRemoteConfig.enabled) return Destroy(Ref<Component>(*this));
  for (const Ref<SceneObject>& widget : _foreShadowingWidgets) {
    if (!widget) continue;
    const auto found = std::ranges::find_if(widget->Components(), [](const auto& component) {
      return dynamic_cast<IForeShadowing*>(component.get()) != nullptr;
    });
    if (found != widget->Components().end()) {
      _foreShadowingInterfaces.emplace_back(**found);
    } else {
      Log::Error(Format("The {} widget does not implement the IForeShadowing interface.", widget->Name()));
    }
  }
  RefreshEachSecond().Forget();
}

Task<> ForeShadowing::RefreshEachSecond() {
  while (true) {
    Refresh();
    co_await RealSeconds(1);
  }
}

IForeShadowing* ForeShadowing::InterfaceOf(const Widget& widget) {
  return dynamic_cast<IForeShadowing*>(widget.Get());
}

ForeShadowing::Widget ForeShadowing::GetAvailableForeShadowing() const {
  const auto found = std::ranges::find_if(_foreShadowingInterfaces, [](const Widget& widget) {
    IForeShadowing* const feature = InterfaceOf(widget);
    return feature && feature->IsAvailableForForeShadowing();
  });
  return found == _foreShadowingInterfaces.end() ? Widget() : *found;
}

void ForeShadowing::Refresh() {
  const Widget candidate = GetAvailableForeShadowing();
  if (candidate == _currentForeShadowing) return;
  if (IForeShadowing* const former = InterfaceOf(_currentForeShadowing)) former->SetForeShadowing(false);
  _currentForeShadowing = candidate;
  if (IForeShadowing* const next = InterfaceOf(candidate)) next->SetForeShadowing(true);
}

}  // namespace quillmoor
