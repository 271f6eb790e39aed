#pragma once

#include <string>

#include "engine/Scene.h"

namespace engine {
class PictureView;
}

namespace quillmoor {

/// Shows a player's figure with its hat, for instance of an opponent in a leaderboard.
class PlayerPicture : public engine::Component {
  REFLECTED
 public:
  /// `skin` and `accessory` are names of reward types, as saved in players' records.
  void Show(const std::string& skin, const std::string& accessory);

 private:
  engine::Ref<engine::PictureView> _skin, _accessory;
};

}  // namespace quillmoor
