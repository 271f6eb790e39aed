#pragma once

#include <string>

#include "engine/Scene.h"
#include "game/data/BoosterType.h"

namespace engine {
class Label;
class PictureView;
}  // namespace engine

namespace quillmoor {

/// One booster that is unlimited for a while, with the time that is left.
class UnlimitedBoosterWidget : public engine::Component {
  WIRED
 public:
  BoosterType type{};

  /// It shows only while its kind is unlimited.
  void Refresh();
  /// Whole seconds that are left; the largest number when it is not unlimited.
  int GetTime() const;
  bool IsActiveNow() const { return _isActive; }

 protected:
  void Awake() override;
  void OnEnable() override;

 private:
  engine::Routine KeepTime();
  void OnChange(BoosterType changed, int minutes);
  static std::string GetBoosterSprite(BoosterType boosterType);

  engine::Ref<engine::PictureView> icon;
  engine::Ref<engine::Label> timeText;
  bool _isActive = false;
};

}  // namespace quillmoor
