#pragma once

#include <string>
#include <vector>

#include "engine/Scene.h"
#include "game/collections/balloons/BalloonBoard.h"

namespace engine {
class Button;
class Label;
}  // namespace engine

namespace quillmoor {

class Balloon;
class BalloonCard;
class BalloonFinale;
class DailyBonusRewardData;

/// The game with the balloons of the day: the player pops them one by one and wins what three of them hold.
/// What was won is paid with the tap on "Collect", together with the end of the day.
class DailyBonusMinigame : public engine::Component {
  WIRED
 public:
  enum class EMinigamePhase { Intro, Play, BalloonPopping, Collect };

  void ShowIntro();
  /// Deals a new board; its balloons rise from here.
  void Show(engine::Vector3 from);
  void OnIntroEnd() { SetPhase(EMinigamePhase::Play); }

  EMinigamePhase phase() const { return _phase; }
  const BalloonBoard& Board() const { return _board; }

  /// The balloon at this place of the board. Nothing happens while it is not the player's turn.
  void Pop(int place);
  void OnCollectClick();
  void OnRvClick();
  void OnInfoClick();

 private:
  engine::Task<> LetRise(engine::Vector3 from);
  void PrepareCards();
  void SetNextPhase();
  void SetPhase(EMinigamePhase phase);
  void ShowButtons();
  void ShowVideoButton(bool mayWatch);
  void ShowFinds();
  void TryUpdateMoveText();
  void OnVideoEnd(bool isWatched);
  bool TakePaidMove();
  void Pay(const std::vector<ERewardType>& rewards) const;
  engine::Task<> Leave(std::vector<ERewardType> rewards);

  engine::Ref<engine::Label> _description, _collectText;
  engine::Ref<engine::Button> _collectButton, _rvButton, _infoButton;
  engine::Ref<engine::SceneObject> _cardRow, _rvPlace;
  engine::Ref<DailyBonusRewardData> _rewardData;
  engine::Ref<BalloonFinale> _finale;
  std::vector<engine::Ref<Balloon>> _spawnedBalloons;
  std::vector<engine::Ref<BalloonCard>> _cards;

  BalloonBoard _board;
  std::vector<ERewardType> _kinds;  // of the cards
  EMinigamePhase _phase = EMinigamePhase::Intro;
  bool _isVideoAsked = false, _hadVideo = false;
  bool _isCollected = false;
};

}  // namespace quillmoor
