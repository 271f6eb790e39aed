#pragma once

#include "engine/Scene.h"
#include "engine/time/DateTime.h"

namespace engine {
class Label;
}

namespace quillmoor {

/// Counts down to the end of an album. One that runs for years has no clock.
class AlbumTimer : public engine::Component {
  WIRED
 public:
  void CountTo(const engine::DateTime& end);

 private:
  engine::Task<> Count(engine::DateTime end);
  engine::Ref<engine::SceneObject> _timerActive, _timerFinished{engine::Optional};
  engine::Ref<engine::Label> _timerActiveText;
  engine::CancelSource _counting{*this};
};

}  // namespace quillmoor
