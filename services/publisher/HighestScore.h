#pragma once

namespace services {

/// What the publisher's analytics remember of a player because the game tells them: how far the player has
/// come over all games.
class HighestScore {
 public:
  virtual ~HighestScore() = default;
  /// In the game's own measure. A lower one than before changes nothing.
  virtual void ReportHighestScore(float score) = 0;
};

}  // namespace services
