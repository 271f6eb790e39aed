#include "game/collections/albums/pack/CollectionsCardBase.h"

#include "engine/ui/Label.h"
#include "game/collections/albums/CardRarities.h"
#include "game/collections/albums/CollectionData.h"

namespace quillmoor {

using namespace engine;

COMPONENT(CollectionsCardBase, Component, _cardNameText, _rarityWrapperRegular, _rarityWrapperRainbow)

void CollectionsCardBase::InitWithCard(const CollectionCardData& card) {
  _cardData = &card;
  _cardNameText->SetText(card.Title());
  InitRarityStars(card.Rarity);
}

uint32_t CollectionsCardBase::CardUid() const {
  return _cardData ? _cardData->Uid : 0;
}

void CollectionsCardBase::InitRarityStars(CardRarity rarity) {
  const bool isRainbow = rarity == CardRarities::HighestRarity;
  _rarityWrapperRegular->SetActive(!isRainbow);
  _rarityWrapperRainbow->SetActive(isRainbow);
  _rarityStars = (isRainbow ? _rarityWrapperRainbow : _rarityWrapperRegular)->Children();
  for (size_t i = 0; i < _rarityStars.size(); ++i)
    _rarityStars[i]->SetActive(std::cmp_less(i, CardRarities::CardRarityToStars(rarity)));
}

}  // namespace quillmoor
