#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// The base of services that are placed once in a scene and live for the whole run:
/// `class SoundManager : public SingletonBehaviour<SoundManager>`.
template <class T>
class SingletonBehaviour : public engine::Component {
 public:
  /// None, with a warning in the log, while no scene holds one.
  static engine::Ref<T> Instance() {
    if (!slot) {
      for (const auto& found : engine::FindAll<T>()) {
        slot = found;
        break;
      }
    }
    if (!slot) {
      engine::Log::Warning("NO INSTANCE OF TYPE " + std::string(T::Class().name) + " found in the scene");
    }
    return slot;
  }

 protected:
  virtual bool dontDestroyOnLoad() const { return true; }

  /// Whoever needs more calls this first.
  void Awake() override {
    auto& self = static_cast<T&>(*this);
    if (slot && slot.Get() != &self) {
      engine::Destroy(Owner());
      return;
    }
    slot = self;
    if (dontDestroyOnLoad()) engine::Scenes::KeepAlways(Owner());
  }

 private:
  static inline engine::Ref<T> slot;
};

}  // namespace quillmoor
