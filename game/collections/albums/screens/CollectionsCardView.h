#pragma once

#include "game/ui/View.h"

namespace quillmoor {

class CollectionsCard;
struct CollectionCardData;

/// One card alone. It grows out of its place in the set, leans to and fro, and goes with any tap.
class CollectionsCardView : public View {
  WIRED
 public:
  void ShowCard(const CollectionCardData& card, engine::Vector3 from);

 private:
  engine::Ref<CollectionsCard> _card;
  engine::Ref<engine::SceneObject> _cardContainer;
  float _growSeconds = 0.25f;
};

}  // namespace quillmoor
