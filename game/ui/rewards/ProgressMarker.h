#pragma once

#include "engine/Scene.h"
#include "game/data/rewards/Reward.h"

namespace engine {
class Label;
class PictureView;
}  // namespace engine

namespace quillmoor {

class RewardPreview;

/// A step on a progress bar: its number, and what the player gets there.
class ProgressMarker : public engine::Component {
  REFLECTED
 public:
  bool Unlocked() const;
  void SetUnlocked(bool isUnlocked);
  /// A step that was collected shows a checkmark and its gift open and grey.
  bool Redeemed() const;
  void SetRedeemed(bool isRedeemed);
  const Reward& TheReward() const;
  void SetReward(const Reward& reward);
  /// -1 when no number is written on it.
  virtual int Number() const;
  virtual void SetNumber(int number);
  /// Where its reward can fly from.
  engine::Ref<engine::SceneObject> CollectFrom() const { return collectFrom; }

 private:
  static constexpr std::string_view IMAGE_PREFIX = "UI_widget_infotag_chapter_";
  void ShowIcon();

  engine::Ref<engine::SceneObject> imgBadgeFill, imgCheckmark;
  engine::Ref<engine::Label> lblNumber;
  engine::Ref<RewardPreview> rewardPreview;
  engine::Ref<engine::SceneObject> collectFrom;
  engine::Ref<engine::PictureView> imageRoman{engine::Optional};
};

}  // namespace quillmoor
