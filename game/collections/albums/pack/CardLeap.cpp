#include "game/collections/albums/pack/CardLeap.h"

#include "engine/sound/SoundDevice.h"
#include "engine/ui/Label.h"
#include "game/collections/albums/CardRarities.h"
#include "game/collections/albums/CollectionData.h"
#include "game/collections/albums/pack/CollectionsCard.h"
#include "game/collections/albums/pack/CollectionsCardOpening.h"
#include "game/core/haptics/Haptics.h"

namespace quillmoor {

using namespace engine;

COMPONENT(CardLeap, Component, _middle, _confetti, _light, _wordGroup, _word, _words, _size, _leapSeconds,
          _restSeconds)

/// Lets taps pass through to the panel.
void CardLeap::Awake() {
  _light->blocksInput = _wordGroup->blocksInput = false;
}

Task<> CardLeap::Run(Ref<CollectionsCardOpening> card) {
  co_await CancelledBy(_leaping.Restart());
  SceneTransform& place = card->Transform();
  const Vector3 home = place.LocalPosition(), size = place.LocalScale();
  const Vector3 middle = card->Owner().Parent()->Transform().ToLocal(_middle->Transform().Position());
  const int rarity = CardRarities::GetRarityIndex(card->Card().CardData().Rarity);
  _word->SetKey(_words.at(static_cast<size_t>(rarity)));
  Owner().MoveToFront();  // the light covers all cards but this one
  card->Owner().MoveToFront();
  _light->FadeTo(1, _leapSeconds).Play();
  place.ScaleTo(_size, _leapSeconds).Ease(Ease::OutBack).Play();
  co_await place.MoveLocalTo(middle, _leapSeconds).Ease(Ease::OutCubic);
  SoundDevice::Current()->Play("sounds/card-shines");
  Haptics::HapticSuccess();
  _confetti->SetActive(false);
  _confetti->SetActive(true);
  _wordGroup->SetAlpha(1);
  _wordGroup->Transform().ScaleTo(1, 0.25f).From(Vector3(0.4f)).Ease(Ease::OutBack).Play();
  co_await Seconds(_restSeconds);
  _light->FadeTo(0, _leapSeconds).Play();
  _wordGroup->FadeTo(0, 0.1f).Play();
  if (!card) co_return;
  place.ScaleTo(size, _leapSeconds).Ease(Ease::InOutCubic).Play();
  co_await place.MoveLocalTo(home, _leapSeconds).Ease(Ease::InOutCubic);
}

void CardLeap::Stop() {
  _leaping.Cancel();
  _light->FadeTo(0, 0.1f).Play();
  _wordGroup->FadeTo(0, 0.1f).Play();
}

}  // namespace quillmoor
