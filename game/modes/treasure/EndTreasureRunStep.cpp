#include "game/modes/treasure/EndTreasureRunStep.h"

#include "game/board/level/AIPlayer.h"
#include "game/core/localization/Localization.h"
#include "game/flow/GameFlowManager.h"
#include "game/modes/treasure/TreasureIslandManager.h"
#include "game/modes/treasure/TreasureIslandPrizes.h"
#include "game/ui/PopupQueue.h"
#include "game/ui/rewards/RewardPanel.h"

namespace quillmoor {

using namespace engine;
using Manager = TreasureIslandManager;

COMPONENT(EndTreasureRunStep, MenuStep)

Task<bool> EndTreasureRunStep::Run(Ref<PopupQueue> queue) {
  Manager::ResumeRun();
  if (Manager::IsCurrentStepWin()) {
    GrantTreasure(*queue);
    co_return true;
  }
  if (Manager::IsEventEnding() || Manager::IsEventRunning())
    Manager::ResetEventEnded(GameFlowManager::Instance()->ComesFromSetupScene());
  co_return false;
}

/// Grants the treasure if the game was closed after the last win, but before the prize was granted.
void EndTreasureRunStep::GrantTreasure(PopupQueue& queue) {
  constexpr int kFirst = 1;
  _others = Manager::aliveOpponents().size();
  _share = TreasureIslandPrizes::GiveFinalReward();
  if (!AIPlayer::aiBotPlaying) queue.Enqueue({*this, &EndTreasureRunStep::Celebrate}, {}, kFirst);
}

void EndTreasureRunStep::Celebrate(const PopupParameters& parameters) {
  RewardPanel& panel = *RewardPanel::Instance();
  if (const auto* onClose = parameters.Find<Action<>>(PopupQueue::PARAM_ON_CLOSE))
    panel.onDismiss.Add(*onClose);
  panel.PreparePopup(Localization::GetTranslation("TreasureIsland.Title"),
                     Format(Localization::GetTranslation("TreasureIsland.ShareReward"), _others), _share,
                     PlacementType::LiveOp_TreasureIsland);
  panel.ShowPopup(true);
}

}  // namespace quillmoor
