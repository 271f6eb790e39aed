#pragma once

#include "game/shop/endless/SpecialSalePanel.h"

namespace engine {
class Box;
class Group;
}  // namespace engine

namespace quillmoor {

/// A walk through a meadow, with six places for cards and one for the prize at its end.
class SpecialSalePanel_Snake : public SpecialSalePanel {
  WIRED
 protected:
  Place PlaceOf(int card, int step) const override;
  Place PlaceOfEnd(int step) const override;
  void OnStep(int step) override;
  void ShowWay(bool isShown) override;

 private:
  std::vector<engine::Ref<engine::Box>> targetTransforms;  // the places, from the start on
  std::vector<engine::Ref<engine::SceneObject>> arrows;    // from each place to the next
  engine::Ref<engine::Group> _way;                         // all of them
  engine::Ref<engine::SceneObject> _start;                 // where nothing is taken yet
  float _endRise = 500;                                    // when no card is left before it
};

}  // namespace quillmoor
