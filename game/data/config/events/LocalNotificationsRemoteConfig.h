#pragma once

#include <string>
#include <vector>

#include "game/data/config/JsonRemoteConfig.h"

namespace quillmoor {

/// When the notifications about an event are sent. Offsets are in minutes.
struct LiveOpNotificationConfig {
  std::string liveOpSaveId;
  bool eventStart_notif = false;
  int eventStart_timeOffset = 0;
  bool eventEnd_notif = false;
  int eventEnd_timeOffset = 0;
  int eventEnd_timedInstance_timeOffset = 0;
  FIELDS(liveOpSaveId, eventStart_notif, eventStart_timeOffset, eventEnd_notif, eventEnd_timeOffset,
         eventEnd_timedInstance_timeOffset)
};

struct LocalNotificationConfig {
  std::vector<LiveOpNotificationConfig> LiveOps;
  FIELDS(LiveOps)
};

/// Which notifications the phone shows for lives and for timed events.
class LocalNotificationsRemoteConfig : public JsonRemoteConfig<LocalNotificationConfig> {
 public:
  bool localNotificationsEnabled = false;
  bool notif_LivesRefill = false;
  MORE_FIELDS(JsonRemoteConfig<LocalNotificationConfig>, localNotificationsEnabled, notif_LivesRefill)

  LocalNotificationsRemoteConfig();
};

}  // namespace quillmoor
