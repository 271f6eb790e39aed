#pragma once

#include "engine/Scene.h"

namespace engine {
class Label;
}

namespace services {

/// What stands in for an ad: a countdown. Whoever leaves early gets no reward, but is never held.
class AdScreen : public engine::Component {
  WIRED
 public:
  void Leave() { _end.Complete(_left <= 0); }
  /// True when the countdown ran to its end.
  static engine::Task<bool> Show(std::string kind, float seconds);

 protected:
  void Update() override;
  void OnDestroy() override { _end.Complete(false); }

 private:
  engine::Ref<engine::Label> _kind, _count;
  float _left = 5;
  engine::Completion<bool> _end;
};

}  // namespace services
