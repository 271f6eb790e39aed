#pragma once

#include <vector>

#include "engine/Scene.h"
#include "game/partner/look/PartnerEvent.h"

namespace quillmoor {

class PartnerEventProgressElement;

/// A world of the partner event with places for its houses.
class PartnerWorld : public engine::Component {
  WIRED
 public:
  /// The house that stands there. One that is already there stays, with all that has been built.
  engine::Ref<PartnerEventProgressElement> Build(size_t place, const ProgressElementData& data);

 private:
  std::vector<engine::Ref<engine::SceneObject>> _places;
};

}  // namespace quillmoor
