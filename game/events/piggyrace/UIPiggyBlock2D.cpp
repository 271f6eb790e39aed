#include "game/events/piggyrace/UIPiggyBlock2D.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/ui/Label.h"
#include "game/events/LiveOpPlayer.h"
#include "game/ui/controls/PlayerPicture.h"

namespace quillmoor {

using namespace engine;

COMPONENT(UIPiggyBlock2D, Component, picture, sign, lblName, animator)

void UIPiggyBlock2D::ShowAs(const LiveOpPlayer& player, const std::string& name) {
  picture->Show(player.skin(), player.accessory());
  sign->SetActive(!name.empty());
  lblName->SetText(name);
}

void UIPiggyBlock2D::Walk() {
  if (!std::exchange(_isWalking, true)) animator->Play();
}

void UIPiggyBlock2D::Idle() {
  if (std::exchange(_isWalking, false)) animator->ShowStart();
}

}  // namespace quillmoor
