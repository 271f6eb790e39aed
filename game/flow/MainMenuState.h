#pragma once

#include "engine/Scene.h"
#include "game/flow/IState.h"

namespace quillmoor {

class MainMenuController;

/// What happens whenever the player comes to the menu: it takes its steps, then the popups open that they
/// have queued. Until then the player cannot tap.
class MainMenuState : public engine::Living, public IState {
 public:
  void OnStateEnter() override;

 private:
  engine::Task<> OnStateEnterAsync(engine::Ref<MainMenuController> menu);
  static engine::Task<> PrepareMenu(engine::Ref<MainMenuController> menu);
};

}  // namespace quillmoor
