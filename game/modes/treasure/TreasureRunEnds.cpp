#include "game/modes/treasure/TreasureRunEnds.h"

#include "game/core/localization/Localization.h"
#include "game/flow/GameFlowManager.h"
#include "game/modes/treasure/TreasureIslandManager.h"
#include "game/modes/treasure/TreasureIslandPrizes.h"
#include "game/play/AIPlayer.h"
#include "game/ui/rewards/RewardPanel.h"

namespace quillmoor {

using namespace engine;

COMPONENT(TreasureRunEnds, MenuStep)

Task<bool> TreasureRunEnds::Run(Ref<PopupQueue>) {
  // The game was ended between the last win and its prize.
  if (TreasureIslandManager::IsCurrentStepWin()) co_return co_await PayTreasure();
  if (TreasureIslandManager::IsEventEnding() || TreasureIslandManager::IsEventRunning())
    TreasureIslandManager::ResetEventEnded(GameFlowManager::Instance()->ComesFromSetupScene());
  co_return false;
}

Task<bool> TreasureRunEnds::PayTreasure() {
  co_await CancelledBy(Life());
  const auto others = static_cast<int>(TreasureIslandManager::aliveOpponents().size());
  const Reward share = TreasureIslandPrizes::GiveFinalReward();
  if (AIPlayer::aiBotPlaying) co_return false;
  RewardPanel& panel = *RewardPanel::Instance();
  Completion<> taken;
  panel.onDismiss.Add({*this, [taken]() mutable { taken.Complete(); }});
  panel.PreparePopup(Localization::GetTranslation("TreasureIsland.Title"),
                     Format(Localization::GetTranslation("TreasureIsland.ShareReward"), others), share,
                     PlacementType::LiveOp_TreasureIsland);
  panel.ShowPopup(true);
  co_await taken;
  co_return true;
}

}  // namespace quillmoor
