#pragma once

#include <map>

#include "game/data/rewards/Reward.h"
#include "game/ui/controls/ProgressBar.h"

namespace quillmoor {

class ProgressMarker;

/// A progress bar with markers for rewards. Positions go from 0, the left end, to 1.
class RewardsProgressBar : public SliderProgressBar {
  REFLECTED
 public:
  /// Adds a marker, or updates the one that is already at this position.
  engine::Ref<ProgressMarker> AddMarker(float position, int number, const Reward& reward);
  engine::Ref<ProgressMarker> GetMarker(float position) const;
  void RemoveAllMarkers();
  void Redraw() override;

 private:
  void UpdateMarkers();
  std::string _marker = "ui/progress-marker";
  engine::Ref<engine::SceneObject> _markerContainer;
  std::map<float, engine::Ref<ProgressMarker>> _markers;
};

}  // namespace quillmoor
