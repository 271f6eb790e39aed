#include "game/modes/treasure/TreasureIslandUtility.h"

#include <map>

#include "game/data/AnalyticsUtils.h"
#include "game/modes/treasure/TreasureIslandManager.h"

namespace quillmoor {

namespace {

using Manager = TreasureIslandManager;

constexpr int kStart = 1, kFinish = 3;
const std::map<int, const char*> _funnelSteps = {{0, "Impression"}, {kStart, "Start"}, {kFinish, "Finish"}};

}  // namespace

std::string TreasureIslandUtility::EndReasonToString(TreasureIslandInstance::EEndReason reason) {
  if (reason == Manager::EEndReason::EEscaped) return "Escape";
  return reason == Manager::EEndReason::EWin ? "Complete" : "Fail";
}

void TreasureIslandUtility::SendEvent(int step, bool isRetry) {
  if (step == kStart) Manager::TryUpdateInstanceId();
  services::EventProperties context = {{"event_type", "TreasureIsland"},
                                       {"instance_id", Manager::instanceId()}};
  if (step == kStart) context.push_back({"placement", isRetry ? "Retry" : "MainMenu"});
  if (step == kFinish) {
    const bool isWon = Manager::endReason() == Manager::EEndReason::EWin;
    context.push_back({"platform_nb", Manager::GetCompletedSteps()});
    context.push_back({"finish_reason", EndReasonToString(Manager::endReason())});
    context.push_back({"win", isWon ? 1 : 0});
    context.push_back({"nb_bots", Manager::GetPlayersRemaining()});
  }
  AnalyticsUtils::TrackFunnel("LiveOps_Event", _funnelSteps.at(step), step, std::move(context));
}

}  // namespace quillmoor
