#include "engine/NamedMotions.h"

namespace engine {

COMPONENT(NamedMotions, Component)
OPERATIONS(NamedMotions, Play, Stop, Rewind)

NamedMotions& NamedMotions::On(SceneObject& object) {
  return object.GetOrAdd<NamedMotions>();
}

void NamedMotions::Add(std::string name, MotionHandle motion) {
  const MotionHandle former = std::exchange(_motions[std::move(name)], std::move(motion));
  former.Cancel();
}

MotionHandle NamedMotions::Find(std::string_view name) const {
  const auto found = _motions.find(name);
  return found == _motions.end() ? MotionHandle() : found->second;
}

MotionHandle NamedMotions::Wanted(std::string_view name) const {
  if (!_motions.contains(name)) Log::Warning(Format("{} has no motion \"{}\".", Owner().Path(), name));
  return Find(name);
}

void NamedMotions::Play(std::string name) {
  Wanted(name).Replay();
}
void NamedMotions::Stop(std::string name) {
  Wanted(name).Cancel();
}
void NamedMotions::Rewind(std::string name) {
  Wanted(name).Rewind();
}

void NamedMotions::OnDestroy() {
  for (const auto& [name, motion] : std::exchange(_motions, {})) motion.Cancel();
}

}  // namespace engine
