#include "game/collections/balloons/BalloonBoard.h"

#include <algorithm>

namespace quillmoor {

BalloonBoard::BalloonBoard(const std::vector<ERewardType>& rewards, int moves, int videos)
    : _givenMoves(moves) {
  for (const ERewardType reward : rewards) _places.push_back({reward});
  const auto all = static_cast<int>(rewards.size());
  _moves = IsUnlimitedMoves() ? all : moves;
  _totalVideos = _videos = videos == 0 ? all : videos;
}

bool BalloonBoard::Pop(int place) {
  Place& popped = _places.at(static_cast<size_t>(place));
  if (popped.status != EBalloonStatus::Cover || !HasMoves()) return false;
  popped.status = EBalloonStatus::Uncover;
  --_moves;
  return true;
}

void BalloonBoard::Evaluate() {
  for (Place& place : _places) {
    if (FoundOf(place.reward) == DailyBonusUtility::BalloonsPerReward) place.status = EBalloonStatus::Collect;
  }
  const int won = WonCount();
  const bool isEnough = won == 1 && IsUnlimitedMoves() && _wonBeforeVideo < 0;
  if (won >= MostRewards || isEnough) _moves = 0;
}

int BalloonBoard::GetTotalMoves() const {
  return IsUnlimitedMoves() ? static_cast<int>(_places.size()) : _givenMoves + WatchedVideos();
}

int BalloonBoard::GetRemainingMoves() const {
  return IsUnlimitedMoves() ? static_cast<int>(_places.size()) : _moves;
}

int BalloonBoard::PoppedBalloons() const {
  return static_cast<int>(std::ranges::count_if(
      _places, [](const Place& place) { return place.status != EBalloonStatus::Cover; }));
}

bool BalloonBoard::MayWatchVideo() const {
  const int won = WonCount();
  return _videos > 0 && won < MostRewards && (_wonBeforeVideo < 0 || won <= _wonBeforeVideo);
}

void BalloonBoard::AddVideoMove() {
  if (_wonBeforeVideo < 0) _wonBeforeVideo = WonCount();
  _moves = 1;
  --_videos;
}

int BalloonBoard::FoundOf(ERewardType type) const {
  return static_cast<int>(std::ranges::count_if(_places, [type](const Place& place) {
    return place.reward == type && place.status != EBalloonStatus::Cover;
  }));
}

std::vector<ERewardType> BalloonBoard::WonRewards() const {
  std::vector<ERewardType> won;
  for (const Place& place : _places) {
    const bool isNew = std::ranges::find(won, place.reward) == won.end();
    if (place.status == EBalloonStatus::Collect && isNew) won.push_back(place.reward);
  }
  return won;
}

}  // namespace quillmoor
