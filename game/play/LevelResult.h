#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// What follows the end of a level: a won one leads to the next, a lost one to another try.
class LevelResult : public engine::Component {
  WIRED
 public:
  void Next();
  void Retry();

 protected:
  void Start() override;

 private:
  void Show(bool won);
  void Reward();

  engine::Ref<engine::SceneObject> _result{engine::Optional};
  bool _isUsed = false;
};

}  // namespace quillmoor
