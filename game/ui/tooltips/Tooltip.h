#pragma once

#include <string>
#include <vector>

#include "game/data/rewards/Reward.h"
#include "game/ui/tooltips/PopoverBase.h"

namespace engine {
class Label;
}

namespace quillmoor {

class TooltipVariantExplanation;

/// A speech bubble that explains what the player has tapped: with a text, with an image, a title and a text,
/// with the contents of a reward, or with a custom object.
class Tooltip : public PopoverBase {
  REFLECTED
 public:
  static constexpr float MARGIN = 20;
  using Target = engine::Ref<engine::SceneObject>;

  void ShowAsText(const std::string& text, Target target, PointTo direction);
  void ShowAsExplanation(const std::string& icon, const std::string& title, const std::string& text,
                         Target target, PointTo direction);
  /// `constraintCountOverride` is the number of columns; if it is 0, it depends on the number of items.
  void ShowAsRewards(const std::vector<ItemDetails>& details, Target target, PointTo direction,
                     int constraintCountOverride);
  /// Takes ownership of `content`.
  void ShowAsCustom(Target content, Target target, PointTo direction);
  void Hide() { Leave().Forget(); }
  /// Returns true if the target is no longer active, is covered by a window, or has moved because the screen
  /// has changed its size.
  bool HasLostTarget() const;

 private:
  void Clean();
  void RefreshAnchorsPivot(PointTo direction);
  engine::Ref<engine::SceneObject> GetCaret(PointTo direction) const;
  void Show(Target target, PointTo direction, Target caret);
  void FitWidthToTexts();
  engine::Task<> Leave();

  Target _target{engine::Optional};
  engine::Vector2 _screen{0};  // size of the screen when the tooltip was shown
  engine::Ref<engine::Label> _variantText;
  engine::Ref<engine::SceneObject> _variantCustom;
  engine::Ref<engine::Box> _variantRewards;
  engine::Ref<TooltipVariantExplanation> _variantExplanation;
  std::string _rewardsRow = "ui/details-row";
  engine::Ref<engine::SceneObject> _caretTop, _caretBottom, _caretLeft, _caretRight;
};

}  // namespace quillmoor
