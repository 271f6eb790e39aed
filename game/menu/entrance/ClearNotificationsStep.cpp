#include "game/menu/entrance/ClearNotificationsStep.h"

#include "game/core/localization/Localization.h"
#include "game/core/notifications/NotificationsManager.h"
#include "game/data/PlayerProfile.h"
#include "game/data/config/RemoteConfigsLoader.h"
#include "game/data/config/events/LocalNotificationsRemoteConfig.h"
#include "game/ui/PopupQueue.h"

namespace quillmoor {

using namespace engine;

COMPONENT(ClearNotificationsStep, MenuStep)

Task<bool> ClearNotificationsStep::Run(Ref<PopupQueue> queue) {
  NotificationsManager::DismissAllNotifications();
  const bool isWaiting = RemoteConfigsLoader::localNotificationsRemoteConfig.notif_LivesRefill &&
                         PlayerProfile::Instance().livesData().livesAmount == 0;
  if (!isWaiting || !NotificationsManager::MayPrompt()) co_return false;
  constexpr int kPriority = 10;
  queue->Enqueue({*this, &ClearNotificationsStep::Show}, {}, kPriority);
  co_return true;
}

void ClearNotificationsStep::Show(const PopupParameters& parameters) {
  RequestPermission(*parameters.Find<Action<>>(PopupQueue::PARAM_ON_CLOSE)).Forget();
}

Task<> ClearNotificationsStep::RequestPermission(Action<> onClose) {
  co_await NotificationsManager::PromptPermissionRequest(
      Localization::GetTranslation("Notifications.Lives.Context"));
  onClose();
}

}  // namespace quillmoor
