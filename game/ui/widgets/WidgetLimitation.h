#pragma once

#include <vector>

#include "engine/Scene.h"

namespace quillmoor {

class WidgetController;

/// Limits the number of active widgets, of those below it and those in `widgets`: the first ones stay, the
/// others are deactivated.
class WidgetLimitation : public engine::Component {
  REFLECTED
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
