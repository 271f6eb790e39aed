#pragma once

#include "engine/Scene.h"

namespace engine {
class Label;
}
namespace zephro::offers {
class Feature;
}

namespace quillmoor {

/// How long one of the publisher's offers still runs.
class Countdown : public engine::Component {
  WIRED
 public:
  /// Hides when the offer has no end, or does not tell.
  void Init(zephro::offers::Feature& offer);

 protected:
  void Update() override;

 private:
  engine::Ref<engine::Label> _countdownText;
  bool _useShortTxt = false;  // "1d 3h" in place of a sentence
  engine::Ref<zephro::offers::Feature> _offer;
};

}  // namespace quillmoor
