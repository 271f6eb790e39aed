#pragma once

#include <vector>

#include "engine/Scene.h"

namespace quillmoor {

class FadeInOutMotion;
class PopInOutMotion;

/// An explanation of several panels that come one after another and leave in the same way. For a moment it
/// takes no notice of taps, so that nobody closes it unread.
class FreestyleTutorialUI : public engine::Component {
  REFLECTED
 public:
  void Show();
  void Hide();
  void ForceHide() { Owner().SetActive(false); }
  engine::Task<> IgnoreTapsForSeconds(float seconds);
  void DisableIgnoreTaps();

 protected:
  void Awake() override;

 private:
  engine::Task<> Leave();

  // All below it, in their order.
  std::vector<engine::Ref<FadeInOutMotion>> _fadeInOutMotions;
  std::vector<engine::Ref<PopInOutMotion>> _popInOutMotions;
  bool _ignoreTaps = true;
  engine::CancelSource _ignoring{*this}, _leaving{*this};
};

}  // namespace quillmoor
