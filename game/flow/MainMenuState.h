#pragma once

#include "engine/Scene.h"
#include "game/flow/IState.h"

namespace quillmoor {

class MainMenuController;

/// What happens whenever the player comes to the menu: features wake up, what the last level earned flies in,
/// and popups queue. Until then the player cannot tap.
class MainMenuState : public engine::Living, public IState {
 public:
  void OnStateEnter() override;

 private:
  engine::Task<> OnStateEnterAsync(engine::Ref<MainMenuController> controller);
  engine::Task<> CollectAfterLevel(engine::Ref<MainMenuController> menu, engine::Task<> partnerEvent);
};

}  // namespace quillmoor
