#include "game/meta/wheel/WheelWins.h"

#include "engine/ui/Label.h"

namespace quillmoor {

using namespace engine;

COMPONENT(WheelWins, Component, ticks, bar, count)

void WheelWins::Show(int wins) {
  Owner().SetActive(wins > 0);
  const bool areMany = wins > static_cast<int>(ticks.size());
  for (int i = 0; i < static_cast<int>(ticks.size()); ++i) ticks[i]->SetActive(!areMany && i < wins);
  bar->SetActive(areMany);
  count->SetText(Format("{0}/{0}", wins));
}

}  // namespace quillmoor
