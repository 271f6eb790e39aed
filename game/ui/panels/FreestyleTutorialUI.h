#pragma once

#include <vector>

#include "engine/Scene.h"

namespace quillmoor {

class FadeInOutMotion;
class PopInOutMotion;

/// An explanation of several panels, which appear and disappear one after another. `Hide` has no effect in
/// the first two seconds, so that the player does not close it unread.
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

  // All of them below this object, in their order.
  std::vector<engine::Ref<FadeInOutMotion>> _fadeInOutMotions;
  std::vector<engine::Ref<PopInOutMotion>> _popInOutMotions;
  bool _ignoreTaps = true;
  engine::CancelSource _ignoring{*this}, _leaving{*this};
};

}  // namespace quillmoor
