#pragma once

#include <vector>

#include "engine/Scene.h"

namespace quillmoor {

class WidgetController;

/// Keeps at most so many widgets on the menu, of those below it and those that are named: the first ones
/// stay, the others go for good.
class WidgetLimitation : public engine::Component {
  WIRED
 public:
  void AddWidget(engine::Ref<WidgetController> widget);

  int limit = 3;
  std::vector<engine::Ref<WidgetController>> widgets{engine::Ref<WidgetController>(engine::Optional)};

 protected:
  void Start() override;

 private:
  engine::Task<> KeepLimit();
  void ApplyLimit();
};

}  // namespace quillmoor
