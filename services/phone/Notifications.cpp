#include "services/phone/Notifications.h"

#include "engine/time/Device.h"

namespace services {

bool Notifications::Schedule(const Notification& notification) {
  return notification.time.ToUtc() >= engine::Device::UtcNow() - kJustNow && ScheduleOnPhone(notification);
}

}  // namespace services
