#pragma once

#include <vector>

#include "game/core/audio/AudioEvent.h"
#include "game/data/rewards/Reward.h"
#include "game/play/result/ResultWindow.h"

namespace engine {
class Camera;
class Group;
class Label;
}  // namespace engine

namespace quillmoor {

class CollectUI;
class LeaguesLeaderboardManager;
class MagicWandSlider;
class MiniPiggy;

/// The screen of a won level: friends cheer, the rewards come in and count up, and one tap leads on. Once the
/// league is open its result follows, where a video can double everything.
class LevelCompleteContainer : public ResultWindow {
  WIRED
 public:
  /// It opens a moment later, while the board is still being praised.
  void Show(int levelNumber, bool isTreasureIsland, float additionalDelay);

  /// The player need not wait for what comes next.
  void Hurry();

  // Buttons.
  void OnBtnContinue();
  void OnBtnWatchRV();
  void OnBtnCloseResultScreen();

  // The end of a video, which has paid already.
  void RVCallback(bool completed);
  void RVMultiplierCallback(bool completed, float multiplierValue);

 private:
  static constexpr float IMPROVED_DELAY_SHOWING_END_SCREEN = 2;

  // The rewards.
  std::vector<Reward> RewardsToShow() const;
  void ShowRewardFx();
  engine::Task<> ShowReward(size_t index, float delay);
  engine::Task<> CountUp(engine::Ref<CollectUI> item, Reward reward);

  void ShowHeader();
  void ShowDelayed();
  void ShowPiggyBank();
  /// The row of wins slides in and grows.
  void ShowMagicWandSlider();
  void AllowBtnContinue();
  /// Behind the closed sky nobody sees the board, so it need not be drawn.
  void SetBoardSeen(bool isSeen);

  // The league's result.
  void InitializeResultWithLeagues();
  /// Marks on the video's button for what it doubles beside coins and trophies.
  void MarkVideo();
  void RunClimbingAnimation();
  void MoveRewardsToLeague();
  void CloseResultScreen();

  int _levelNumber = 0;
  int _previousScore = 0;  // in the league
  bool _isLeagueOpen = false;
  bool _animationInProgress = true, _multiplierClicked = false;
  std::vector<Reward> _grantedRewards;
  std::vector<engine::Ref<CollectUI>> _resultRewardParticles;  // one for each of them

  engine::Ref<engine::Camera> _boardCamera;
  engine::Ref<engine::Label> _levelHeaderText;
  engine::Ref<engine::Group> _wellDoneContainer, _leagueResultContainer;
  engine::Ref<LeaguesLeaderboardManager> _leaderboard;
  engine::Ref<engine::SceneObject> _continuePromptButton, _buttonRV, _wandPlace, _wand;
  engine::Ref<engine::SceneObject> _blocksRVButtonVisual, _eventBlocksRVButtonVisual,
      _allStarArenaRvButtonVisual;
  engine::Ref<MagicWandSlider> _magicWand;
  engine::Ref<MiniPiggy> _piggyBank;
  std::vector<engine::Ref<engine::SceneObject>> _rewardSlots, _leagueScreenRewardSlots;

  AudioEvent audioEventLevelCompleteAmb, audioEventLevelCompleteRewards, audioEventLeaderBoardEnter,
      audioEventLeaderBoardExit, audioEventLeaderBoardTrophy, audioEventPiggyBankFill,
      audioEventPiggyBankFull, audioEventPiggyBankCounter;
};

}  // namespace quillmoor
