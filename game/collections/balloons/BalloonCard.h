#pragma once

#include <string>
#include <vector>

#include "engine/Scene.h"

namespace engine {
class Label;
class PictureView;
}  // namespace engine

namespace quillmoor {

/// Tells how many balloons of one kind have shown, and what three of them win.
class BalloonCard : public engine::Component {
  WIRED
 public:
  void Prepare(const std::string& picture, const std::string& amount);
  /// A card with a find turns gold, and hops with each new one.
  void SetFound(int count);

 private:
  engine::Ref<engine::PictureView> _icon;
  engine::Ref<engine::Label> _amount;
  engine::Ref<engine::SceneObject> _gold;
  std::vector<engine::Ref<engine::SceneObject>> _dots;
  int _found = 0;
};

}  // namespace quillmoor
