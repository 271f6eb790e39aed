#pragma once

#include <vector>

#include "game/collections/balloons/DailyBonusUtility.h"

namespace quillmoor {

enum class EBalloonStatus { Cover, Uncover, Collect };

/// The rules of the balloons, without a picture: three alike win their reward, and two rewards or the last
/// move end the game. A video brings one move more.
class BalloonBoard {
 public:
  static constexpr int MostRewards = 2;

  struct Place {
    ERewardType reward;
    EBalloonStatus status = EBalloonStatus::Cover;
  };

  /// With 0 moves the player pops until something is won; 0 videos are as many as there are balloons.
  BalloonBoard(const std::vector<ERewardType>& rewards, int moves, int videos);
  BalloonBoard() = default;

  const std::vector<Place>& Places() const { return _places; }
  /// False, and nothing changes, for one that is popped already and without a move.
  bool Pop(int place);
  /// Looks for three alike after each pop, and may end the game.
  void Evaluate();

  bool HasMoves() const { return _moves > 0; }
  bool IsUnlimitedMoves() const { return _givenMoves == 0; }
  int GetTotalMoves() const;
  int UsedMoves() const { return GetTotalMoves() - GetRemainingMoves(); }
  int PoppedBalloons() const;

  /// Videos end with the first of their moves that wins something.
  bool MayWatchVideo() const;
  void AddVideoMove();
  int WatchedVideos() const { return _totalVideos - _videos; }

  /// So many balloons of a kind have shown.
  int FoundOf(ERewardType type) const;
  /// What is won, in the order in which it first lies on the board.
  std::vector<ERewardType> WonRewards() const;

 private:
  int GetRemainingMoves() const;
  int WonCount() const { return static_cast<int>(WonRewards().size()); }

  std::vector<Place> _places;
  int _givenMoves = 0, _moves = 0;
  int _totalVideos = 0, _videos = 0;
  int _wonBeforeVideo = -1;  // -1: no video yet
};

}  // namespace quillmoor
