#pragma once

#include "game/ui/widgets/WidgetControllerUser.h"

namespace quillmoor {

/// Menu badge of the endless offer. It shows the time left, and a mark if the next step is free.
class EndlessOfferBadge : public WidgetControllerUser {
  REFLECTED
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
  engine::Ref<engine::SceneObject> _theme{engine::Optional};  // the offer's own image
};

}  // namespace quillmoor
