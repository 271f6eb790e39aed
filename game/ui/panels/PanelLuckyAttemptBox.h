#pragma once

#include "game/ui/panels/Gift.h"
#include "game/ui/panels/Panel.h"

namespace quillmoor {

/// Shows the gift box of a lucky attempt under its title.
class PanelLuckyAttemptBox : public Panel {
  REFLECTED
 public:
  void Show() override;
  void Hide() override;
  void PlayGiftAnimation() { _gift->PlayAnimation(); }
  engine::Ref<Gift> CurrentGift() const { return _gift; }

 private:
  engine::Ref<Gift> _gift;
  engine::Ref<engine::SceneObject> _title;
};

}  // namespace quillmoor
