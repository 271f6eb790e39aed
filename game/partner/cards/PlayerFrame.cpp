#include "game/partner/cards/PlayerFrame.h"

#include "engine/ui/Label.h"
#include "game/collections/SeasonPassManager.h"
#include "game/data/PlayerProfile.h"
#include "game/ui/controls/PlayerPicture.h"
#include "server/CollabEvent.pb.h"

namespace quillmoor {

using namespace engine;

COMPONENT(PlayerFrame, Component, _normalName, _premiumName, _skinPreview)

void PlayerFrame::Setup(const std::string& partnerName, bool isPremium, const std::string& avatarID,
                        const std::string& accessoryID) {
  SetText(partnerName, isPremium);
  _skinPreview->Show(avatarID, accessoryID);
}

void PlayerFrame::SetText(const std::string& name, bool isPremium) {
  _normalName->SetText(isPremium ? "" : name);
  _premiumName->SetText(isPremium ? name : "");
}

void PlayerFrame::ShowPlayer() {
  PlayerProfile& profile = PlayerProfile::Instance();
  const AppearanceData& looks = profile.appearanceData();
  Setup(profile.nickname, SeasonPassManager::Premium(), looks.selectedSkin, looks.selectedAccessory);
}

void PlayerFrame::ShowPartner(const oakmere::api::CollabEventPartner& partner) {
  const oakmere::api::PlayerData& player = partner.player_data();
  Setup(player.display_name(), player.subscription_type() != 0, partner.appearance().skin(),
        partner.appearance().accessory());
}

}  // namespace quillmoor
