#pragma once

#include "game/ui/widgets/WidgetControllerUser.h"

namespace engine {
class Label;
}

namespace quillmoor {

class UnlockMotion;

/// The arena's place on the menu: a lock and the tickets on the way to its opening, then the way in.
class AllStarArenaGrindButton : public WidgetControllerUser {
  WIRED
 public:
  void Setup();
  /// New tickets have come.
  engine::Task<> IncreaseCounter();
  /// The lock springs open.
  engine::Task<> PlayUnlock();

 protected:
  void Start() override;

 private:
  void ShowTickets(int tickets);

  engine::Ref<engine::SceneObject> _lock, _tickets;
  engine::Ref<UnlockMotion> _unlock;
  engine::Ref<engine::Label> _ticketsText;
  int _shownTickets = 0;
};

}  // namespace quillmoor
