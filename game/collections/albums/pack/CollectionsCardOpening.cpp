#include "game/collections/albums/pack/CollectionsCardOpening.h"

#include "engine/animation/Animator.h"
#include "engine/sound/SoundDevice.h"
#include "game/collections/albums/CardRarities.h"
#include "game/collections/albums/CollectionData.h"
#include "game/collections/albums/pack/CardTrail.h"
#include "game/collections/albums/pack/CollectionsCard.h"
#include "game/core/haptics/Haptics.h"

namespace quillmoor {

using namespace engine;

COMPONENT(CollectionsCardOpening, Component, _card, _animator, _tail, _tailColours)

void CollectionsCardOpening::InitWithCard(const CollectionCardData& card) {
  _card->InitWithCard(card);
  const auto rarity = static_cast<size_t>(std::max(0, CardRarities::GetRarityIndex(card.Rarity)));
  if (rarity < _tailColours.size()) _tail->SetColour(_tailColours[rarity]);
}

void CollectionsCardOpening::Flip() {
  Turn("Flip");
}
void CollectionsCardOpening::FlipNew() {
  Turn("FlipNew");
}

void CollectionsCardOpening::Turn(const char* trigger) {
  if (std::exchange(_isFaceUp, true)) return;
  _animator->Trigger(trigger);
  SoundDevice::Current()->Play("sounds/card-turns");
}

void CollectionsCardOpening::Collect(float delay) {
  constexpr float kSwells = 0.25f, kBursts = 0.25f;
  SceneTransform& place = Transform();
  const Vector3 size = place.LocalScale();
  Sequence(*this)
      .Pause(delay)
      .Append(place.ScaleTo(size * 1.1f, kSwells).Ease(Ease::OutCubic))
      .Append(place.ScaleTo(0, kBursts).From(size).Ease(Ease::OutCubic))
      .Call([this] { Destroy(Owner()); })
      .Play();
}

void CollectionsCardOpening::TriggerHaptics() {
  Haptics::HapticLight();
}

}  // namespace quillmoor
