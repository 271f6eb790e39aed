#pragma once

#include "engine/Scene.h"

namespace engine {
class Label;
class LookPainter;
}  // namespace engine

namespace quillmoor {

/// Button that starts the next arena level, which costs tickets.
class AllStarArenaPlayButton : public engine::Component {
  REFLECTED
 public:
  void OnClick();

 protected:
  void OnEnable() override;

 private:
  void Refresh();

  engine::Ref<engine::LookPainter> _face;
  std::string _look = "arena-play", _lookWithoutTickets = "arena-play-off";
  engine::Ref<engine::SceneObject> _glare;
  engine::Ref<engine::Label> _challengeText, _ticketsText;
};

}  // namespace quillmoor
