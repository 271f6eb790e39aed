#pragma once

#include "game/ui/widgets/WidgetControllerUser.h"

namespace quillmoor {

/// The endless offer's place on the menu: how long it runs, and whether a gift waits there.
class EndlessOfferBadge : public WidgetControllerUser {
  WIRED
 public:
  void CheckStatus();
  void OpenEndlessOffer();
  Status GetStatus() override;
  void DrawWidget() override { CheckStatus(); }

 protected:
  void Start() override;

 private:
  void InitializeBadge();
  void ShowWhetherFree();

  engine::Ref<engine::SceneObject> _placeholder;
  engine::Ref<engine::SceneObject> _theme{engine::Optional};  // the offer's own picture
};

}  // namespace quillmoor
