#pragma once

#include "engine/Scene.h"

namespace engine {
class Label;
}
namespace zephro::offers {
class TimeConditions;
}

namespace quillmoor {

/// How long one of the publisher's offers still runs.
class Countdown : public engine::Component {
  WIRED
 public:
  /// Hides without a time.
  void Init(bool isShown, const zephro::offers::TimeConditions* activeTime);

 protected:
  void Update() override;

 private:
  engine::Ref<engine::Label> _countdownText;
  const zephro::offers::TimeConditions* _activeTime =
      nullptr;  // lives as long as the offer, for the whole run
};

}  // namespace quillmoor
