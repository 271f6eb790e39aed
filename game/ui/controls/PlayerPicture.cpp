#include "game/ui/controls/PlayerPicture.h"

#include "engine/ui/PictureView.h"
#include "game/data/PlayerProfile.h"
#include "game/data/rewards/RewardType.h"

namespace quillmoor {

using namespace engine;

COMPONENT(PlayerPicture, Component, _skin, _accessory)

void PlayerPicture::Show(const std::string& skin, const std::string& accessory) {
  const PlayerProfile& profile = PlayerProfile::Instance();
  const RewardType* figure = profile.GetSkin(skin);
  if (figure) _skin->SetPicture(figure->iconCollect());
  const bool hasHat = accessory != PlayerProfile::ACCESSORY_NONE && profile.FindAppearanceItem(accessory);
  _accessory->Owner().SetActive(hasHat);
  if (hasHat) _accessory->SetPicture(profile.GetAccessoryOverlayIcon(accessory));
}

}  // namespace quillmoor
