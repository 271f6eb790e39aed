#include "game/ui/widgets/WidgetLimitation.h"

#include <algorithm>

#include "game/ui/widgets/WidgetController.h"

namespace quillmoor {

using namespace engine;

COMPONENT(WidgetLimitation, Component, limit, widgets)

void WidgetLimitation::Start() {
  for (const Ref<WidgetController>& widget : Owner().FindAllBelow<WidgetController>()) {
    if (std::ranges::find(widgets, widget) == widgets.end()) widgets.push_back(widget);
  }
  KeepLimit().Forget();
}

void WidgetLimitation::AddWidget(Ref<WidgetController> widget) {
  widgets.push_back(widget);
  ApplyLimit();
}

Task<> WidgetLimitation::KeepLimit() {
  while (true) {
    ApplyLimit();
    co_await Seconds(1);
  }
}

void WidgetLimitation::ApplyLimit() {
  int count = 0;
  for (const Ref<WidgetController>& widget : widgets) {
    if (!widget || !widget->IsActiveAndEnabled()) continue;
    if (++count > limit) widget->Owner().SetActive(false);
  }
}

}  // namespace quillmoor
