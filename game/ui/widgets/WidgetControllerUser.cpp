#include "game/ui/widgets/WidgetControllerUser.h"

#include "game/ui/motion/IdleBreakController.h"
#include "game/ui/widgets/WidgetController.h"

namespace quillmoor {

using namespace engine;

COMPONENT(WidgetControllerUser, Component)

Ref<WidgetController> WidgetControllerUser::Widget() {
  if (!_widget) _widget = Owner().Find<WidgetController>();
  return _widget;
}

Ref<IdleBreakController> WidgetControllerUser::Animation() {
  if (!_animation) _animation = Owner().FindBelow<IdleBreakController>();
  return _animation;
}

void WidgetControllerUser::LogMissing(const char* operation) const {
  Log::Error(Format("{} is not implemented for the {} widget.", operation, Owner().Name()));
}

bool WidgetControllerUser::IsAvailableForForeShadowing() {
  LogMissing("IsAvailableForForeShadowing()");
  return false;
}

void WidgetControllerUser::SetForeShadowing(bool) {
  LogMissing("SetForeShadowing(bool isForeShadowing)");
}

int WidgetControllerUser::GetForeShadowingMinLevel() {
  LogMissing("GetMinLevel()");
  return 0;
}

int WidgetControllerUser::GetWidgetPriority() {
  return static_cast<int>(Owner().SiblingIndex());
}

ILimitableWidgets::Status WidgetControllerUser::GetStatus() {
  LogMissing("ILimited.Status GetStatus()");
  return Status::Ended;
}

void WidgetControllerUser::DrawWidget() {
  LogMissing("DrawWidget()");
}

void WidgetControllerUser::EnableWidget(bool isActive) {
  Owner().SetActive(isActive);
}

}  // namespace quillmoor
