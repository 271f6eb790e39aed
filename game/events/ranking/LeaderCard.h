#pragma once

#include <string>
#include <vector>

#include "engine/Scene.h"
#include "game/events/ranking/LeaderData.h"

namespace engine {
class Label;
class LookPainter;
class PictureView;
}  // namespace engine

namespace quillmoor {

class PlayerPicture;
class RewardPreview;

/// One row of a race's ranking: a racer, or the line below which nothing is won.
class LeaderCard : public engine::Component {
  WIRED
 public:
  /// With the place and the prize of before, or of now. An event that shows more derives its own card.
  virtual void Draw(const LeaderData& data, bool useNew);
  /// Above it stand those who win something.
  void SetZone(bool isWinning);
  void DrawLine();
  /// The new place, with a small bounce.
  void AnimateNewRank(int rank0New, float duration);

 private:
  void DrawRank(int rank0);
  void ShowLine(bool isLine);

  engine::Ref<engine::SceneObject> entry;
  engine::Ref<engine::SceneObject> line{engine::Optional};
  engine::Ref<engine::LookPainter> imgBack;
  engine::Ref<engine::Label> lblRank, lblNickname, lblScore;
  engine::Ref<engine::PictureView> imgMedal;
  engine::Ref<PlayerPicture> avatar;
  engine::Ref<RewardPreview> rewardPreview{engine::Optional};
  std::vector<std::string> medals;
  std::string lookDefault = "card", lookWinning = "card", lookPrimary = "own-card";
  bool _isPrimary = false;
};

}  // namespace quillmoor
