#include "game/ui/rewards/RewardsProgressBar.h"

#include "engine/content/Template.h"
#include "engine/ui/Box.h"
#include "game/ui/rewards/ProgressMarker.h"

namespace quillmoor {

using namespace engine;

COMPONENT(RewardsProgressBar, SliderProgressBar, _marker, _markerContainer)

Ref<ProgressMarker> RewardsProgressBar::AddMarker(float position, int number, const Reward& reward) {
  Ref<ProgressMarker>& marker = _markers[position];
  if (!marker) marker = Template::Load(_marker)->Show(_markerContainer).FindBelow<ProgressMarker>();
  Box& box = marker->Owner().GetOrAdd<Box>();
  box.anchor = Vector2(position, 0.5f);
  box.pivot = Vector2(0.5f);
  box.Changed();
  marker->SetNumber(number);
  marker->SetReward(reward);
  marker->SetUnlocked(position <= Value());
  marker->SetRedeemed(false);
  return marker;
}

Ref<ProgressMarker> RewardsProgressBar::GetMarker(float position) const {
  const auto found = _markers.find(position);
  return found == _markers.end() ? Ref<ProgressMarker>() : found->second;
}

void RewardsProgressBar::RemoveAllMarkers() {
  for (const auto& [position, marker] : std::exchange(_markers, {})) {
    marker->Owner().SetActive(false);
    Destroy(Ref<SceneObject>(marker->Owner()));
  }
}

void RewardsProgressBar::Redraw() {
  SliderProgressBar::Redraw();
  UpdateMarkers();
}

void RewardsProgressBar::UpdateMarkers() {
  for (const auto& [position, marker] : _markers) marker->SetUnlocked(position <= Value());
}

}  // namespace quillmoor
