#pragma once

#include "engine/Scene.h"

namespace quillmoor {

class MenuStep;
class PopupQueue;

/// A group of steps beside it that the menu takes when the player comes, from top to bottom. None can hold
/// the menu: one that fails or takes too long is named in the log, and the next one has its turn.
class MenuSteps : public engine::Component {
  WIRED
 public:
  /// Where the player comes from. `Quiet` is when all popups are gone.
  enum class Visit { Any, Start, Return, Quiet };
  bool BelongsTo(Visit visit) const {
    return _visit == visit || (_visit == Visit::Any && visit != Visit::Quiet);
  }

  /// Returns how many windows the visit brings by then; so many are to come already.
  engine::Task<int> Run(engine::Ref<PopupQueue> queue, int windows = 0);
  static engine::Task<bool> RunStep(engine::Ref<MenuStep> step, engine::Ref<PopupQueue> queue);
  /// One of its steps has shown something on this visit.
  bool HasShown() const { return _hasShown; }

 private:
  bool MustWait(int more, int windows) const;

  Visit _visit{};
  bool _oneAtMost = false;  // the first that shows something is the last
  int _room = 0;            // windows; a step that would bring more waits for the next visit. 0: none waits
  float _delay = 0;         // seconds before the first one
  bool _hasShown = false;
};

}  // namespace quillmoor
