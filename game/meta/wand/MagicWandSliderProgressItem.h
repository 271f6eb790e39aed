#pragma once

#include "engine/Scene.h"

namespace engine {
class Label;
class PictureView;
}  // namespace engine

namespace quillmoor {

class LineScaler;
struct MagicWandReward;

/// One win in the row at the end of a level. Where a tier is reached it shows what the tier gives, and tells
/// more when it is tapped.
class MagicWandSliderProgressItem : public engine::Component {
  WIRED
 public:
  /// The cell stands for this win, from 1, in a row of so many. The line to its tier begins at `previous`.
  void SetProgress(int win, int wins, engine::Ref<engine::SceneObject> previous);
  void SetDivider(bool isShown) { divider->SetActive(isShown); }
  bool HasReward() const { return reward != nullptr; }
  /// Its tier is reached.
  engine::Task<> AnimateWin();
  void OnClick();

  engine::Ref<engine::SceneObject> rightBorder;

 private:
  void ShowReached(bool isReached);

  engine::Ref<engine::SceneObject> divider, inactiveGroup, activeGroup, line, button, tooltipAnchor, vfx;
  engine::Ref<engine::PictureView> rewardInactive, rewardActive;
  engine::Ref<engine::Label> progressText;
  engine::Ref<LineScaler> lineScaler;
  const MagicWandReward* reward = nullptr;
};

}  // namespace quillmoor
