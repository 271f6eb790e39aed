#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "game/data/rewards/Reward.h"

namespace quillmoor {

/// What a gift or a message of the server still brings the player. What this version of the game does not
/// know stays with the server until a newer one asks; the rest is paid at once, and never again.
class GiftContents {
 public:
  GiftContents() = default;
  /// `items` are amounts by the names of rewards. The log says which are unknown, and to whom.
  GiftContents(const std::string& asker, std::string giftId, const std::map<std::string, int>& items);

  std::vector<Reward> Rewards() const;
  /// The server can forget it as soon as it is paid.
  bool IsWhole() const { return _isWhole; }
  /// There is something in it, but nothing for now.
  bool IsWaiting() const { return _parts.empty() && !_isWhole; }
  /// `pay` gives one reward. Each is saved together with a mark.
  void Pay(const std::function<void(const Reward& reward)>& pay) const;

 private:
  struct Part {
    std::string id;
    Reward reward;
  };
  std::string _giftId;
  std::vector<Part> _parts;
  bool _isWhole = true;
};

}  // namespace quillmoor
