#include "game/meta/island/ChimneySmoke.h"

#include "engine/world/WorldParticles.h"
#include "game/meta/island/UnlockableProp.h"

namespace quillmoor {

using namespace engine;

COMPONENT(ChimneySmoke, Component)

void ChimneySmoke::Start() {
  _smoke = Owner().Find<WorldParticles>();
  _building = Owner().FindAbove<UnlockableProp>();
}

void ChimneySmoke::Update() {
  const bool isLivedIn = !_building || _building->GetVisualBlocksRemaining() <= 0;
  if (!_smoke || isLivedIn == _rises) return;
  _rises = isLivedIn;
  _rises ? _smoke->Play() : _smoke->Stop();
}

}  // namespace quillmoor
