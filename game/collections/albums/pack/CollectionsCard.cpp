#include "game/collections/albums/pack/CollectionsCard.h"

#include "engine/ui/PictureView.h"
#include "game/collections/albums/CardRarities.h"
#include "game/collections/albums/CollectionData.h"

namespace quillmoor {

using namespace engine;

COMPONENT(CollectionsCard, CollectionsCardBase, _cardImage, _notificationBadge, _cardFrames)

void CollectionsCard::InitWithCard(const CollectionCardData& card) {
  CollectionsCardBase::InitWithCard(card);
  _cardImage->SetPicture(card.CardImage);
  SetFrame(card.Rarity);
  SetNotificationBadgeActive(false);
}

void CollectionsCard::SetFrame(CardRarity rarity) {
  for (size_t i = 0; i < _cardFrames.size(); ++i)
    _cardFrames[i]->SetActive(std::cmp_equal(i, CardRarities::GetRarityIndex(rarity)));
}

void CollectionsCard::SetNotificationBadgeActive(bool isActive) {
  _notificationBadge->SetActive(isActive);
}

bool CollectionsCard::IsNotificationBadgeActive() const {
  return _notificationBadge->IsActive();
}

std::vector<Ref<SceneObject>> CollectionsCard::GetRarityStars() const {
  std::vector<Ref<SceneObject>> shown;
  for (const Ref<SceneObject>& star : _rarityStars) {
    if (star && star->IsActive()) shown.push_back(star);
  }
  return shown;
}

}  // namespace quillmoor
