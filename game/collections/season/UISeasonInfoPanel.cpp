#include "game/collections/season/UISeasonInfoPanel.h"

#include "game/collections/SeasonPass.h"
#include "game/collections/SeasonPassManager.h"

namespace quillmoor {

COMPONENT(UISeasonInfoPanel, InfoScreen)
OPERATIONS(UISeasonInfoPanel, OnClose)

void UISeasonInfoPanel::OnClose() {
  const SeasonPass* pass = SeasonPassManager::current();
  const bool isNew = pass && pass->content().forceShowUponFirstAvailable && !pass->progress().seenPremium;
  if (isNew) SeasonPassManager::PromptTrackPurchase(SeasonPass::PAID_TRACK);
  Hide();
}

}  // namespace quillmoor
