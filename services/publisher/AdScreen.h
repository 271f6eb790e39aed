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
  void Leave() { _end.Complete(false); }
  /// True when the countdown ran to its end. Without an interface only the time passes.
  static engine::Task<bool> Show(std::string tag, float seconds);

 protected:
  void Update() override;
  void OnDestroy() override { Leave(); }

 private:
  engine::Ref<engine::Label> _title, _tag, _count;
  float _left = 5;
  engine::Completion<bool> _end;
};

}  // namespace services
