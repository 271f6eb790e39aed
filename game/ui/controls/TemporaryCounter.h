#pragma once

#include <vector>

#include "engine/Scene.h"

namespace quillmoor {

/// Counters on a page that has no room for them: they replace its title only while rewards fly to them.
class TemporaryCounter : public engine::Component {
  REFLECTED
 public:
  /// Shows the counters until `reward` has arrived.
  void Await(engine::Ref<engine::SceneObject> reward) { _awaited.push_back(std::move(reward)); }

 protected:
  void Awake() override;
  void Update() override;

 private:
  engine::Ref<engine::SceneObject> _title{engine::Optional};
  std::vector<engine::Ref<engine::SceneObject>> _awaited;
  double _shownUntil = 0;
  bool _isShown = false;
};

}  // namespace quillmoor
