#include "game/board/boosters/ExtraSpaceRevertPopup.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/ui/Label.h"
#include "game/core/localization/Localization.h"
#include "game/data/PlayerProfile.h"
#include "game/data/config/RemoteConfigsLoader.h"
#include "game/data/config/boosters/NoEgpRemoteConfig.h"

namespace quillmoor {

using namespace engine;

COMPONENT(ExtraSpaceRevertPopup, GenericPopup, videoPlayer, newBoosterCountText)

namespace {

const NoEgpRemoteConfig& Variant() {
  return RemoteConfigsLoader::noEgpRemoteConfig;
}

void Write() {
  PlayerProfile& profile = PlayerProfile::Instance();
  profile.Write(profile.tutorialData()).Forget();
  profile.Write(profile.boosterData()).Forget();
}

}  // namespace

bool ExtraSpaceRevertPopup::NeedsConversion() {
  return Variant().isEnabled && !PlayerProfile::Instance().tutorialData().newExtraSpaceBoosterEnabled;
}

bool ExtraSpaceRevertPopup::ABFinished() {
  return !Variant().isEnabled && PlayerProfile::Instance().tutorialData().newExtraSpaceBoosterEnabled;
}

void ExtraSpaceRevertPopup::ConvertIfNeeded() {
  PlayerProfile& profile = PlayerProfile::Instance();
  if (!profile.dataInitialized || !NeedsConversion()) return;
  BoosterData& boosters = profile.boosterData();
  boosters.Set(boosters.boosterTrayNoEgp, boosters.boosterTray * Variant().newBoosterMultiplier);
  profile.tutorialData().newExtraSpaceBoosterEnabled = true;
  Write();
}

void ExtraSpaceRevertPopup::Revert() {
  PlayerProfile& profile = PlayerProfile::Instance();
  if (!ABFinished()) return;
  BoosterData& boosters = profile.boosterData();
  boosters.Set(boosters.boosterTray, boosters.boosterTrayNoEgp);
  profile.tutorialData().newExtraSpaceBoosterEnabled = false;
  Write();
}

void ExtraSpaceRevertPopup::TryShow(const PopupParameters& parameters) {
  GetParam(_onClose, parameters, PARAM_ON_CLOSE);
  ConvertIfNeeded();
  if (!ABFinished()) {
    std::exchange(_onClose, nullptr)();
    return Destroy(Ref<SceneObject>(Owner()));
  }
  Show(Localization::GetTranslation("ExtraSpaceRevert.Title"),
       Localization::GetTranslation("ExtraSpaceRevert.Message"));
  videoPlayer->Play();
  newBoosterCountText->SetNumber(PlayerProfile::Instance().boosterData().boosterTrayNoEgp);
}

void ExtraSpaceRevertPopup::Hide() {
  Revert();
  GenericPopup::Hide();
}

}  // namespace quillmoor
