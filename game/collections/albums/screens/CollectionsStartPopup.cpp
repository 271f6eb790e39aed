#include "game/collections/albums/screens/CollectionsStartPopup.h"

#include "engine/content/Template.h"
#include "engine/ui/Label.h"
#include "game/collections/albums/CollectionData.h"
#include "game/core/TrustedTime.h"
#include "game/ui/text/CountdownLabel.h"

namespace quillmoor {

using namespace engine;

COMPONENT(CollectionsStartPopup, Popup, _titleText, _descriptionText, _themeContainer, _timer)
OPERATIONS(CollectionsStartPopup, OnClick)

void CollectionsStartPopup::InitWithCollection(const std::shared_ptr<const CollectionData>& collectionData) {
  _titleText->SetText(collectionData->Title());
  _descriptionText->SetKey("Collections.StartPopup.Description", collectionData->Title());
  if (!collectionData->HeaderPrefab.empty())
    Template::Load(collectionData->HeaderPrefab)->Show(_themeContainer);
  _timer->Count([end = collectionData->EndTimestamp] { return end - TrustedTime::datetimeLocal(); });
}

}  // namespace quillmoor
