#pragma once

#include <optional>

#include "engine/Scene.h"
#include "engine/time/DateTime.h"

namespace engine {
class Label;
}

namespace quillmoor {

/// The player's lives at the top of the screen, and when the next one comes back. Unlimited time that was won
/// shows when it has flown here.
class HeartDisplayBox : public engine::Component {
  WIRED
 public:
  /// None where no lives show. Lives that were won fly to its heart.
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
  std::optional<engine::DateTime> _cachedUnlimitedExpiresUTC;  // what it shows
  engine::Colour _unlimitedFullLivesColor, _normalLivesColor;
};

}  // namespace quillmoor
