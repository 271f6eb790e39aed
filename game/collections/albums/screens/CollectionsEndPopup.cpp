#include "game/collections/albums/screens/CollectionsEndPopup.h"

#include "engine/content/Template.h"
#include "game/collections/albums/CollectionData.h"

namespace quillmoor {

using namespace engine;

COMPONENT(CollectionsEndPopup, Popup, _themeContainer)
OPERATIONS(CollectionsEndPopup, OnClick)

void CollectionsEndPopup::InitWithCollection(const std::shared_ptr<const CollectionData>& collectionData) {
  if (!collectionData->HeaderPrefab.empty())
    Template::Load(collectionData->HeaderPrefab)->Show(_themeContainer);
}

}  // namespace quillmoor
