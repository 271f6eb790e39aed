#pragma once

#include "engine/Scene.h"

namespace engine {
class PictureView;
}

namespace quillmoor {

class OpenDetailsButton;
struct LeagueSO;

/// One of the six leagues above a table: the present one is lit, later ones are pale. A gift waits at those
/// that still have one; a tap tells what is in it.
class LeagueIcon : public engine::Component {
  WIRED
 public:
  void UpdateDisplay(const LeagueSO& league);

 private:
  engine::Ref<engine::PictureView> _badge;
  engine::Ref<engine::SceneObject> _present, _giftImage;
  engine::Ref<OpenDetailsButton> _detailsButton;
};

}  // namespace quillmoor
