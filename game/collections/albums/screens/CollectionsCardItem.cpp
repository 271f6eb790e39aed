#include "game/collections/albums/screens/CollectionsCardItem.h"

#include "engine/content/Template.h"
#include "game/collections/albums/pack/CollectionsCard.h"
#include "game/collections/albums/screens/CollectionsCardView.h"

namespace quillmoor {

using namespace engine;

COMPONENT(CollectionsCardItem, CollectionsCardBase, _notCollectedCardGroup, _collectedCardGroup,
          _collectedCard)
OPERATIONS(CollectionsCardItem, OnCardViewClick)

void CollectionsCardItem::InitWithCard(const CollectionCardData& card, bool isCollected, bool isNew) {
  InitWithCard(card);
  _notCollectedCardGroup->SetActive(!isCollected);
  _collectedCardGroup->SetActive(isCollected);
  if (!isCollected) return;
  _collectedCard->InitWithCard(card);
  _collectedCard->SetNotificationBadgeActive(isNew);
}

void CollectionsCardItem::OnCardViewClick() {
  if (!_collectedCardGroup->IsActive()) return;
  Template::Load("albums/CollectionsCardViewPopup")
      ->Show()
      .FindBelow<CollectionsCardView>()
      ->ShowCard(CardData(), Transform().Position());
}

}  // namespace quillmoor
