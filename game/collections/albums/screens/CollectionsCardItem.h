#pragma once

#include "game/collections/albums/pack/CollectionsCardBase.h"

namespace quillmoor {

class CollectionsCard;

/// The place of a card in its set: the card itself, or a hint of who is missing.
class CollectionsCardItem : public CollectionsCardBase {
  WIRED
 public:
  using CollectionsCardBase::InitWithCard;
  void InitWithCard(const CollectionCardData& card, bool isCollected, bool isNew);
  /// Shows it large, when the player has it.
  void OnCardViewClick();

 private:
  engine::Ref<engine::SceneObject> _notCollectedCardGroup, _collectedCardGroup;
  engine::Ref<CollectionsCard> _collectedCard;
};

}  // namespace quillmoor
