#include "game/leagues/PromotionAnimation.h"

#include "engine/sound/SoundDevice.h"
#include "engine/ui/Input.h"
#include "engine/ui/Label.h"
#include "engine/ui/Painter.h"
#include "engine/ui/PictureView.h"
#include "game/core/haptics/Haptics.h"
#include "game/core/localization/Localization.h"
#include "game/leagues/LeagueSO.h"
#include "game/ui/controls/RecolorableGroup.h"

namespace quillmoor {

using namespace engine;

COMPONENT(PromotionAnimation, Component, _oldLeagueBadge, _blurryOldLeagueBadge, _newLeagueBadge,
          _newLeagueText, _gift, _confetti)
OPERATIONS(PromotionAnimation, AcceptTaps, Turn, Burst)

void PromotionAnimation::Play(const LeagueSO& previous, const LeagueSO& next, bool hasGift) {
  _oldLeagueBadge->SetPicture(previous.badge);
  _blurryOldLeagueBadge->SetPicture(previous.badgeGlow);
  _newLeagueBadge->SetPicture(next.badge);
  _newLeagueText->SetKey("League.League",
                         Localization::GetTranslation(Format("League.{}", NameOf(next.tag))));
  _gift->SetActive(hasGift);
  Owner().GetOrAdd<RecolorableGroup>().ApplyTheme(next.theme);
  Owner().GetOrAdd<Group>().isInteractable = false;
  Owner().SetActive(true);
  SoundDevice::Current()->Play("sounds/bonus-intro");
}

void PromotionAnimation::AcceptTaps() {
  Owner().Find<Group>()->isInteractable = true;
  Input::IgnoreRapidTaps();  // rapid taps on "Continue" must not close the animation
}

void PromotionAnimation::Turn() {
  SoundDevice::Current()->Play("sounds/whoosh", {.pitch = 1 + 0.15f * static_cast<float>(_turns++)});
}

void PromotionAnimation::Burst() {
  for (const Ref<SceneObject>& confetti : _confetti) confetti->SetActive(true);
  SoundDevice::Current()->Play("sounds/win");
  Haptics::HapticMedium();
}

}  // namespace quillmoor
