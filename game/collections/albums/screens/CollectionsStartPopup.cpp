#include "game/collections/albums/screens/CollectionsStartPopup.h"

#include "engine/content/Template.h"
#include "engine/ui/Label.h"
#include "game/collections/albums/CollectionData.h"
#include "game/collections/albums/screens/AlbumTimer.h"

namespace quillmoor {

using namespace engine;

COMPONENT(CollectionsStartPopup, Popup, _titleText, _descriptionText, _themeContainer, _timer)
OPERATIONS(CollectionsStartPopup, OnClick)

void CollectionsStartPopup::InitWithCollection(const std::shared_ptr<const CollectionData>& collectionData) {
  _titleText->SetText(collectionData->Title());
  _descriptionText->SetKey("Collections.StartPopup.Description", collectionData->Title());
  if (!collectionData->HeaderPrefab.empty())
    Template::Load(collectionData->HeaderPrefab)->Show(_themeContainer);
  _timer->CountTo(collectionData->EndTimestamp);
}

}  // namespace quillmoor
