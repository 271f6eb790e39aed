#include "game/collections/albums/screens/CollectionsUnlockScreen.h"

#include "game/collections/CollectionsManager.h"

namespace quillmoor {

COMPONENT(CollectionsUnlockScreen, View)

void CollectionsUnlockScreen::Hide() {
  if (IsHiding()) return;
  CollectionsManager::OpenFTUECardPack();
  View::Hide();
}

}  // namespace quillmoor
