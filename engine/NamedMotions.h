#pragma once

#include <map>

#include "engine/Scene.h"

namespace engine {

/// Keeps an object's motions by name, so that screens and clips can play, stop and rewind them:
/// `NamedMotions::On(door).Add("open", door.Transform().MoveLocalYTo(200, 1).Keep())`.
class NamedMotions : public Component {
  WIRED
 public:
  static NamedMotions& On(SceneObject& object);
  /// Replaces one of the same name, which stops.
  void Add(std::string name, MotionHandle motion);
  /// Inactive when there is none.
  MotionHandle Find(std::string_view name) const;

  // These log a name that nobody has.
  /// From its start.
  void Play(std::string name);
  void Stop(std::string name);
  /// Shows its first moment, and waits there.
  void Rewind(std::string name);

 protected:
  void OnDestroy() override;

 private:
  MotionHandle Wanted(std::string_view name) const;
  std::map<std::string, MotionHandle, std::less<>> _motions;
};

}  // namespace engine
