#include "game/board/boosters/UnlimitedBoosterFTUEPopup.h"

#include "game/data/PlayerProfile.h"

namespace quillmoor {

using namespace engine;

COMPONENT(UnlimitedBoosterFTUEPopup, Popup)

bool UnlimitedBoosterFTUEPopup::NeedsConversion() {
  PlayerProfile& profile = PlayerProfile::Instance();
  return profile.HasControllers() && !profile.tutorialData().unlimitedBoostersSeen &&
         profile.boostersController().AnyUnlimitedBoosterActive();
}

void UnlimitedBoosterFTUEPopup::TryShow(const PopupParameters& parameters) {
  if (NeedsConversion()) return Popup::TryShow(parameters);
  // The unlimited time has ended while the popup waited in the queue. Close at once, so that the queue
  // continues.
  GetParam(_onClose, parameters, PARAM_ON_CLOSE);
  std::exchange(_onClose, nullptr)();
  Destroy(Ref<SceneObject>(Owner()));
}

void UnlimitedBoosterFTUEPopup::Hide() {
  PlayerProfile& profile = PlayerProfile::Instance();
  if (NeedsConversion()) {
    profile.tutorialData().unlimitedBoostersSeen = true;
    profile.Write(profile.tutorialData()).Forget();
  }
  Popup::Hide();
}

}  // namespace quillmoor
