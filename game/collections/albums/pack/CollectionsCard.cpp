#include "game/collections/albums/pack/CollectionsCard.h"

#include <algorithm>

#include "engine/ui/LookPainter.h"
#include "engine/ui/PictureView.h"
#include "game/collections/albums/CardRarities.h"
#include "game/collections/albums/CollectionData.h"

namespace quillmoor {

using namespace engine;

COMPONENT(CollectionsCard, CollectionsCardBase, _cardImage, _notificationBadge, _frame, _frameLooks, _crown)

void CollectionsCard::InitWithCard(const CollectionCardData& card) {
  CollectionsCardBase::InitWithCard(card);
  _cardImage->SetPicture(card.CardImage);
  SetFrame(card.Rarity);
  SetNotificationBadgeActive(false);
}

void CollectionsCard::SetFrame(CardRarity rarity) {
  const auto index = static_cast<size_t>(std::max(0, CardRarities::GetRarityIndex(rarity)));
  _frame->SetLook(_frameLooks.at(index));
  _crown->SetActive(index + 1 == _frameLooks.size());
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
