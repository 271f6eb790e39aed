#include "game/modes/treasure/TreasureTrack.h"

#include <algorithm>

#include "engine/content/Template.h"
#include "game/data/PlayerProfile.h"
#include "game/ui/controls/PlayerPicture.h"

namespace quillmoor {

using namespace engine;

COMPONENT(TreasureTrack, Component, _passed, _player, _coming, _ship, _chest)

void TreasureTrack::Show(int stage, int stageCount, const std::vector<int>& escapePoints) {
  for (const Ref<SceneObject>& mark : Owner().Children()) {
    mark->SetActive(false);  // so that the layout ignores it at once
    Destroy(mark);
  }
  for (int i = 1; i <= stageCount; ++i) {
    const bool isShip = std::ranges::find(escapePoints, i) != escapePoints.end();
    if (i == stage || (i == 1 && stage == 0)) Add(_player);
    if (i == stage) continue;
    Add(i == stageCount ? _chest : i < stage ? _passed : isShip ? _ship : _coming);
  }
}

void TreasureTrack::Add(const std::string& mark) {
  SceneObject& object = Template::Load(mark)->Show(Owner());
  const AppearanceData& looks = PlayerProfile::Instance().appearanceData();
  if (const auto picture = object.FindBelow<PlayerPicture>())
    picture->Show(looks.selectedSkin, looks.selectedAccessory);
}

}  // namespace quillmoor
