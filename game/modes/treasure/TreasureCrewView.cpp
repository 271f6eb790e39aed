#include "game/modes/treasure/TreasureCrewView.h"

#include "engine/world/StageView.h"
#include "game/modes/treasure/TreasureIslandPlayerUI.h"

namespace quillmoor {

using namespace engine;

COMPONENT(TreasureCrewView, View)

std::vector<Ref<TreasureIslandPlayerUI>> TreasureCrewView::Avatars() const {
  return Owner().FindBelow<StageView>()->Stage()->FindAllBelow<TreasureIslandPlayerUI>();
}

void TreasureCrewView::SetupAvatars(const std::vector<TreasureIslandPlayerData>& opponents) const {
  const auto avatars = Avatars();
  avatars.front()->SetupAsPlayer();
  for (size_t i = 1; i < avatars.size(); ++i) {
    const bool isThere = i <= opponents.size();
    avatars[i]->Owner().SetActive(isThere);
    if (isThere) avatars[i]->Setup(opponents[i - 1].skinId, opponents[i - 1].accessoryId);
  }
}

}  // namespace quillmoor
