#pragma once

#include <vector>

#include "game/meta/wand/IMagicWandUIBar.h"

namespace quillmoor {

class MagicWandProgressItem;

/// The bar of the wand that grows by tiers: a cell for each win, and the things that it gives on their
/// places.
class MagicWandUIBar : public IMagicWandUIBar {
  WIRED
 public:
  /// What each tier gives.
  void OnPressed();

 protected:
  bool IsChosen() const override;
  void Draw() override;

 private:
  std::string _cell = "wand/wand-cell";
  engine::Ref<engine::SceneObject> _cells;
  std::vector<engine::Ref<MagicWandProgressItem>> progressItems;
};

}  // namespace quillmoor
