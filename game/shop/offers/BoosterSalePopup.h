#pragma once

#include <vector>

#include "game/ui/Popup.h"

namespace engine {
class Label;
}  // namespace engine

namespace quillmoor {

/// Shows which boosters cost less now, and for how long.
class BoosterSalePopup : public Popup {
  WIRED
 public:
  using Popup::Show;
  void Show(bool isInstant) override;

 protected:
  void Awake() override;

 private:
  engine::Task<> CountDown();
  void UpdateTimer();
  void ShowBoosters();

  engine::Ref<engine::Label> timeLeftLabel;
  /// One for each booster, in the order of their kinds, with a picture and a percentage.
  std::vector<engine::Ref<engine::SceneObject>> _tiles;
  engine::CancelSource _counting{*this};
};

}  // namespace quillmoor
