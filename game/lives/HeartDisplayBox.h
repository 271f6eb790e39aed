#pragma once

#include <optional>

#include "engine/Scene.h"
#include "engine/time/DateTime.h"

namespace engine {
class Label;
}

namespace quillmoor {

/// Lives counter at the top of the screen, with the time until the next life. It shows newly won unlimited
/// lives only when their icon has landed here.
class HeartDisplayBox : public engine::Component {
  REFLECTED
 public:
  /// Returns the newest visible lives counter, to whose icon lives fly, or null if no screen has one.
  static engine::Ref<HeartDisplayBox> Instance();
  engine::SceneTransform& InfinityIcon() const { return _infinityIcon->Transform(); }
  void OpenHeartShop();

 protected:
  void Awake() override;
  void OnEnable() override;

 private:
  engine::Routine RefreshEverySecond();
  void Refresh();
  void Show();

  engine::Ref<engine::Label> _label, _heartCountText;
  engine::Ref<engine::SceneObject> _infinityIcon, _addIcon;
  std::optional<engine::DateTime> _cachedUnlimitedExpiresUTC;  // null if lives are not unlimited
  engine::Colour _unlimitedFullLivesColor, _normalLivesColor;
};

}  // namespace quillmoor
