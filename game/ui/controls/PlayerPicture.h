#pragma once

#include <string>

#include "engine/Scene.h"

namespace engine {
class PictureView;
}

namespace quillmoor {

/// Shows how a player looks, such as an opponent in a table: the figure with its hat.
class PlayerPicture : public engine::Component {
  REFLECTED
 public:
  /// By the names of their reward types, as players' records hold them.
  void Show(const std::string& skin, const std::string& accessory);

 private:
  engine::Ref<engine::PictureView> _skin, _accessory;
};

}  // namespace quillmoor
