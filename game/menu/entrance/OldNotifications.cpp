#include "game/menu/entrance/OldNotifications.h"

#include "game/core/localization/Localization.h"
#include "game/core/notifications/NotificationsManager.h"
#include "game/data/PlayerProfile.h"
#include "game/data/config/RemoteConfigsLoader.h"

namespace quillmoor {

using namespace engine;

COMPONENT(OldNotifications, MenuStep)

Task<bool> OldNotifications::Run(Ref<PopupQueue>) {
  NotificationsManager::DismissAllNotifications();
  const bool isWaiting = RemoteConfigsLoader::LocalNotificationsRemoteConfig.notif_LivesRefill &&
                         PlayerProfile::Instance().livesData().livesAmount == 0;
  if (!isWaiting || NotificationsManager::GetUserNotificationPermissions()) co_return false;
  NotificationsManager::PromptPermissionRequest(Localization::GetTranslation("Notifications.Lives.Context"))
      .Forget();
  co_return true;
}

}  // namespace quillmoor
