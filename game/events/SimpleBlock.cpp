#include "game/events/SimpleBlock.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/world/WorldParticles.h"
#include "game/data/PlayerProfile.h"
#include "game/events/LiveOpPlayer.h"
#include "game/ui/figures/BlockAppearanceController.h"

namespace quillmoor {

using namespace engine;

COMPONENT(SimpleBlock, Component, figure, _body, ring, caret, trailParticles, _playerScale, _idleClip,
          _walkClip, _joyClip, _hangClip)

void SimpleBlock::ShowAs(const LiveOpPlayer& player) {
  const PlayerProfile& profile = PlayerProfile::Instance();
  figure->Wear(profile.GetSkin(player.skin()), profile.FindAppearanceItem(player.accessory()));
  _isPlayer = player.primary;
  if (_isPlayer) figure->Transform().SetLocalScale(_playerScale);
  ShowCaret(true);
  ShowRing(true);
}

void SimpleBlock::ShowRing(bool isShown) {
  ring->SetActive(isShown && _isPlayer);
}

void SimpleBlock::ShowCaret(bool isShown) {
  caret->SetActive(isShown && _isPlayer);
}

void SimpleBlock::SetCaretVerticalOffset(float yOffset) {
  Vector3 place = caret->Transform().LocalPosition();
  place.y = yOffset;
  caret->Transform().SetLocalPosition(place);
}

void SimpleBlock::Idle() {
  Play(_idleClip, false);
}
void SimpleBlock::Walk() {
  Play(_walkClip, true);
}
void SimpleBlock::Cheer() {
  Play(_joyClip, false);
}

void SimpleBlock::Hang() {
  Play(_hangClip, false);
}

void SimpleBlock::Play(const std::string& clip, bool hasTrail) {
  _body->Play(clip);
  hasTrail ? trailParticles->Play() : trailParticles->Stop();
}

}  // namespace quillmoor
