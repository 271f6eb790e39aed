#include "game/collections/albums/menu/CardsWake.h"

#include "game/collections/CollectionsManager.h"
#include "game/menu/BottomBarTab.h"
#include "game/ui/PopupQueue.h"

namespace quillmoor {

using namespace engine;

COMPONENT(CardsWake, MenuStep)

Task<bool> CardsWake::Run(Ref<PopupQueue>) {
  CollectionsManager::Initialize();
  BottomBarTab::onTabNotification(BottomBarTab::EBottomTab::COLLECTIONS,
                                  CollectionsManager::HasRepeatedCardsReward());
  co_return false;
}

}  // namespace quillmoor
