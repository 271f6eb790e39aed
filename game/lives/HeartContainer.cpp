#include "game/lives/HeartContainer.h"

#include "engine/content/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/collections/SeasonPass.h"
#include "game/collections/SeasonPassManager.h"
#include "game/ui/motion/RefusalShake.h"
#include "game/ui/tooltips/TooltipManager.h"

namespace quillmoor {

using namespace engine;

COMPONENT(HeartContainer, Component, _fullHeart, _recoveringHeart, _lockedHeart, _recoveringTimeText,
          _tooltipAnchor, _unlockButtonPrefab)
OPERATIONS(HeartContainer, OnClick)

void HeartContainer::SetEmpty() {
  _isLocked = false;
  _fullHeart->SetActive(false);
  _recoveringHeart->SetActive(false);
  if (_lockedHeart) _lockedHeart->SetActive(false);
}

void HeartContainer::SetFull() {
  SetEmpty();
  _fullHeart->SetActive(true);
}

void HeartContainer::SetRecovering(const std::string& time) {
  SetEmpty();
  _recoveringHeart->SetActive(true);
  _recoveringTimeText->SetText(time);
}

void HeartContainer::SetLocked() {
  SetEmpty();
  _isLocked = true;
  if (_lockedHeart) _lockedHeart->SetActive(true);
}

void HeartContainer::OnClick() {
  if (!_isLocked) return;
  if (!SeasonPassManager::IsForSale()) return RefusalShake::Show(Owner());
  SceneObject& unlock = Template::Load(_unlockButtonPrefab)->Show(Owner());
  unlock.FindBelow<Button>()->onClick.Add({unlock, [] {
                                             SeasonPassManager::PromptTrackPurchase(SeasonPass::PAID_TRACK);
                                             TooltipManager::Instance()->DismissAll();
                                           }});
  TooltipManager::Instance()->ShowAsCustom(unlock, _tooltipAnchor, TooltipManager::PointTo::Top, true);
}

}  // namespace quillmoor
