#pragma once

#include <map>

#include "game/data/rewards/Reward.h"
#include "game/ui/controls/ProgressBar.h"

namespace quillmoor {

class ProgressMarker;

/// A progress bar with rewards on its way. Places go from 0, its left end, to 1.
class RewardsProgressBar : public SliderProgressBar {
  REFLECTED
 public:
  /// One that stands at this place already is used again.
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
