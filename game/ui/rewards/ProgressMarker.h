#pragma once

#include "engine/Scene.h"
#include "game/data/rewards/Reward.h"

namespace engine {
class Label;
class PictureView;
}  // namespace engine

namespace quillmoor {

class RewardPreview;

/// A marker on a progress bar, with its number and its reward.
class ProgressMarker : public engine::Component {
  REFLECTED
 public:
  bool Unlocked() const;
  void SetUnlocked(bool isUnlocked);
  /// Returns true if the reward was collected. The marker then shows a checkmark, and the gift open and grey.
  bool Redeemed() const;
  void SetRedeemed(bool isRedeemed);
  const Reward& TheReward() const;
  void SetReward(const Reward& reward);
  /// Returns -1 if the marker shows no number.
  virtual int Number() const;
  virtual void SetNumber(int number);
  /// Returns the object from which the reward can fly.
  engine::Ref<engine::SceneObject> CollectFrom() const { return collectFrom; }

 private:
  static constexpr std::string_view IMAGE_PREFIX = "UI_widget_infotag_chapter_";
  void ShowIcon();

  engine::Ref<engine::SceneObject> imgBadgeFill, imgCheckmark;
  engine::Ref<engine::Label> lblNumber;
  engine::Ref<RewardPreview> rewardPreview;
  engine::Ref<engine::SceneObject> collectFrom;
  engine::Ref<engine::PictureView> imageRoman{engine::Optional};
  engine::Ref<engine::SceneObject> _hiddenWhenReached{engine::Optional};
};

}  // namespace quillmoor
