#pragma once

#include <string>
#include <vector>

#include "engine/Scene.h"

namespace engine {
class Group;
}

namespace quillmoor {

class SlotMultiplierLabelUI;

/// Selector above the multiplier button. It appears, slides to the selected multiplier and fades out.
class SlotMultiplierSelectorUI : public engine::Component {
  REFLECTED
 public:
  /// Without `isAnimate`, the selector stays hidden: the button shows the value, too.
  void SetMultiplier(int multiplier, bool isAnimate);

 protected:
  void Awake() override;

 private:
  void Slide(int place);
  void ShowForAWhile();

  engine::Ref<engine::SceneObject> amountGroup;
  /// The ends repeat the last value and the first one, so that the strip seems to be endless.
  engine::Ref<SlotMultiplierLabelUI> _firstMultiplierLabel, _lastMultiplierLabel;
  std::string _label = "partner/slots/slot-multiplier";
  float _slideDelta = -250, _slideOffset = -50;  // from one value to the next; to the first one
  engine::Ref<engine::Group> _canvasGroup;
  float _visibleDuration = 1;
  std::vector<engine::Ref<SlotMultiplierLabelUI>> _multipliersLabel;
  std::vector<int> _multipliersValue;
  engine::MotionHandle _fadeTween, _sliding;
};

}  // namespace quillmoor
