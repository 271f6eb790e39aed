#pragma once

#include <vector>

#include "engine/Scene.h"

namespace quillmoor {

/// Marks alerts as seen, and sets others, whenever its screen opens.
class AlertOnEnable : public engine::Component {
  REFLECTED
 protected:
  void OnEnable() override;

 private:
  std::vector<std::string> alertsToClear, alertsToSet;
};

}  // namespace quillmoor
