#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// The base of services that belong to one scene and are missing in all others. Ask `Exists` first.
template <class T>
class NullableSingletonBehaviour : public engine::Component {
 public:
  static engine::Ref<T> Instance() { return slot; }
  static void SetInstance(engine::Ref<T> instance) { slot = instance; }
  static bool Exists() { return static_cast<bool>(slot); }

 protected:
  virtual bool dontDestroyOnLoad() const { return true; }

  /// Whoever needs more calls this first.
  void Awake() override {
    auto& self = static_cast<T&>(*this);
    if (slot && slot.Get() != &self) {
      engine::Log::Error("Multiple instances of singleton of type " + std::string(T::Class().name) +
                         " found in the scene");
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
