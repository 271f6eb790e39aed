#pragma once

#include <string>

#include "engine/Scene.h"
#include "game/data/BoosterType.h"

namespace engine {
class PictureView;
}

namespace quillmoor {

/// One booster that is unlimited for a while. The clock beside it tells how long; both are there only as long
/// as that.
class UnlimitedBoosterWidget : public engine::Component {
  WIRED
 public:
  BoosterType type{};

  /// Whole seconds that are left; the largest number when it is not unlimited.
  int GetTime() const;

 protected:
  void Awake() override;

 private:
  static std::string GetBoosterSprite(BoosterType boosterType);

  engine::Ref<engine::PictureView> icon;
};

}  // namespace quillmoor
