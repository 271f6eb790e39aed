#include "game/leagues/LeaguePodiumUI.h"

#include "engine/ui/Label.h"
#include "game/ui/controls/PlayerPicture.h"

namespace quillmoor {

using namespace engine;

COMPONENT(LeaguePodiumUI, Component, place, _username, _rewardAmount, _avatar)

void LeaguePodiumUI::SetData(const DefaultScorable& scorable, int coinsAmount, bool isPlayer) {
  _username->SetText(scorable.name);
  _username->SetStyle(isPlayer ? "podium-own-name" : "podium-name");
  _rewardAmount->SetNumber(coinsAmount);
  _avatar->Show(scorable.avatarID, scorable.accessoryID);
}

}  // namespace quillmoor
