#pragma once

#include <vector>

#include "game/ui/Popup.h"

namespace quillmoor {

class CountdownLabel;

/// Popup that shows which boosters cost less now, and for how long.
class BoosterSalePopup : public Popup {
  REFLECTED
 public:
  using Popup::Show;
  void Show(bool isInstant) override;

 protected:
  void Awake() override;

 private:
  void ShowBoosters();

  engine::Ref<CountdownLabel> timeLeftLabel;
  /// One for each booster, in the order of their kinds, with an image and a percentage.
  std::vector<engine::Ref<engine::SceneObject>> _tiles;
};

}  // namespace quillmoor
