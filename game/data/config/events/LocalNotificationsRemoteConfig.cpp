#include "game/data/config/events/LocalNotificationsRemoteConfig.h"

namespace quillmoor {

LocalNotificationsRemoteConfig::LocalNotificationsRemoteConfig() {
  json = engine::ToJson(
      LocalNotificationConfig{{{"blockrace", true, 10, true, 20, 5}, {"firstTry", true, 10, true, 20, 5}}});
}

}  // namespace quillmoor
