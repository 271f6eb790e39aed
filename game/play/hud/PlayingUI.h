#pragma once

#include "game/core/NullableSingletonBehaviour.h"

namespace quillmoor {

class GroupSectionUI;

/// What the player sees of the bar while a level runs, and the way to begin it anew.
class PlayingUI : public NullableSingletonBehaviour<PlayingUI> {
  WIRED
 public:
  void Show();
  void Hide();
  /// Without one, the window opens that sells them.
  static bool AskForLife();
  /// Gives up this try for a new one of the same kind, which costs a life as any other.
  void Replay();
  engine::Ref<GroupSectionUI> groupSectionUI() const { return _groupSectionUI; }

 protected:
  bool dontDestroyOnLoad() const override { return false; }

 private:
  void SlideTo(float height, engine::Ease ease);

  engine::Ref<engine::SceneObject> popup;
  engine::Ref<GroupSectionUI> _groupSectionUI;
  engine::MotionHandle _sliding;
};

}  // namespace quillmoor
