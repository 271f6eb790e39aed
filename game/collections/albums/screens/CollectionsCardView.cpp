#include "game/collections/albums/screens/CollectionsCardView.h"

#include "game/collections/albums/CollectionData.h"
#include "game/collections/albums/pack/CollectionsCard.h"

namespace quillmoor {

using namespace engine;

COMPONENT(CollectionsCardView, View, _card, _cardContainer, _growSeconds)

void CollectionsCardView::ShowCard(const CollectionCardData& card, Vector3 from) {
  _card->InitWithCard(card);
  _card->SetNotificationBadgeActive(false);
  Show(false);
  Owner().GetOrAdd<Box>().LayOutNow();
  SceneTransform& place = _cardContainer->Transform();
  const Vector3 rest = place.Position();
  const float size = place.LocalScale().x;
  place.MoveTo(rest, _growSeconds).From(from).Ease(Ease::OutCubic).Play();
  place.ScaleTo(size, _growSeconds).From(Vector3(size / 2.5f)).Ease(Ease::OutBack).Play();
}

}  // namespace quillmoor
