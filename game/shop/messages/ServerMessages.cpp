#include "game/shop/messages/ServerMessages.h"

#include "game/data/PlayerProfile.h"
#include "game/shop/messages/MessagingManager.h"
#include "game/ui/PopupQueue.h"

namespace quillmoor {

using namespace engine;

COMPONENT(ServerMessages, MenuStep)

Task<bool> ServerMessages::Run(Ref<PopupQueue> queue) {
  PlayerProfile::Instance().messagingManager->QueueMessages(queue);
  co_return false;
}

}  // namespace quillmoor
