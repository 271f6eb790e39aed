#pragma once

#include "engine/Scene.h"
#include "services/publisher/Store.h"

namespace quillmoor {

/// Asks the store for what the player has bought before and what lasts, and shows how that went.
class RestoreButton : public engine::Component {
  WIRED
 public:
  void Restore();

 protected:
  void Start() override { ShowOnly({}); }

 private:
  using Sign = engine::Ref<engine::SceneObject>;
  void HandleRestoreResult(services::RestoreResult result);
  void ShowOnly(Sign sign);
  engine::Task<> HideAfter(float seconds);

  Sign _symbol, inProgress, failed, success;
  engine::CancelSource _showing{*this};
};

}  // namespace quillmoor
