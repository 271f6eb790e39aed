#pragma once

#include "engine/Scene.h"

namespace engine {
class Label;
}

namespace quillmoor {

/// Counter of the player's arena tickets.
class ArenaTickets : public engine::Component {
  REFLECTED
 public:
  /// Animates the counter to `tickets`. The caller must change the balance.
  engine::Task<> CountTo(int tickets);

 protected:
  void OnEnable() override;

 private:
  void Refresh();
  void Show(int tickets);

  engine::Ref<engine::Label> _count;
  int _shown = 0;
};

}  // namespace quillmoor
