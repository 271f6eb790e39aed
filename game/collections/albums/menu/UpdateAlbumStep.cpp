#include "game/collections/albums/menu/UpdateAlbumStep.h"

#include "game/collections/CollectionsManager.h"
#include "game/menu/BottomBarTab.h"
#include "game/ui/PopupQueue.h"

namespace quillmoor {

using namespace engine;

COMPONENT(UpdateAlbumStep, MenuStep)

Task<bool> UpdateAlbumStep::Run(Ref<PopupQueue>) {
  CollectionsManager::Initialize();
  BottomBarTab::onTabNotification(BottomBarTab::EBottomTab::COLLECTIONS,
                                  CollectionsManager::HasRepeatedCardsReward());
  co_return false;
}

}  // namespace quillmoor
