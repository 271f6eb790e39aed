#include "game/events/LiveOpGroup.h"

#include <algorithm>

#include "game/events/LiveOp.h"
#include "game/events/LiveOpBadge.h"
#include "game/events/LiveOpManager.h"

namespace quillmoor {

using namespace engine;
using Status = ILimitableWidgets::Status;

COMPONENT(LiveOpGroup, Component, _limit)

void LiveOpGroup::OnEnable() {
  StartRoutine(KeepBadgesUpdated(), "update badges");
}

Routine LiveOpGroup::KeepBadgesUpdated() {
  while (true) {
    UpdateBadges();
    co_await Seconds(1);
  }
}

void LiveOpGroup::UpdateBadges() {
  auto widgets = Owner().FindAllBelow<WidgetControllerUser>();
  std::ranges::stable_sort(widgets, {}, [](const auto& widget) { return widget->GetWidgetPriority(); });
  std::vector<Status> statuses;
  for (const auto& widget : widgets) statuses.push_back(widget->GetStatus());
  const auto hasItsPlace = [](Status status) {
    return status == Status::Running || status == Status::Ended || status == Status::Pending;
  };
  auto taken = std::ranges::count_if(statuses, hasItsPlace);
  for (size_t i = 0; i < widgets.size(); ++i) {
    const bool isNext = statuses[i] == Status::ToStart && taken < _limit;
    taken += isNext;
    const bool isShown = isNext || (hasItsPlace(statuses[i]) && statuses[i] != Status::Pending);
    widgets[i]->EnableWidget(isShown);
    if (isShown) widgets[i]->DrawWidget();
  }
}

Ref<LiveOpBadge> LiveOpGroup::FindBadge(const LiveOp& event) {
  for (const Ref<LiveOpBadge>& badge : FindAll<LiveOpBadge>()) {
    if (badge->liveOp().Get() == &event && badge->IsVisible()) return badge;
  }
  return {};
}

bool LiveOpGroup::IsBadgeVisible(const LiveOp& event) {
  return static_cast<bool>(FindBadge(event));
}

std::vector<Ref<LiveOp>> LiveOpGroup::FindVisible(int most,
                                                  const std::function<bool(const LiveOp&)>& isWanted) {
  std::vector<Ref<LiveOp>> found;
  for (const Ref<LiveOp>& event : LiveOpManager::liveOps()) {
    if (std::ssize(found) < most && isWanted(*event) && IsBadgeVisible(*event)) found.push_back(event);
  }
  return found;
}

}  // namespace quillmoor
