#include "game/collections/CollectionsManager.h"
#include "game/collections/SeasonPassManager.h"
#include "game/data/PlayerProfile.h"
#include "game/data/config/RemoteConfigsLoader.h"
#include "game/events/LiveOpManager.h"
#include "game/flow/GameFlowManager.h"
#include "game/flow/Guarded.h"
#include "game/levels/LevelAnalytics.h"
#include "game/levels/LevelLoader.h"
#include "game/levels/progression/DynamicDifficultyController.h"
#include "game/meta/LuckyAttemptController.h"
#include "game/meta/MagicWandController.h"
#include "game/meta/MissionObjectivesController.h"
#include "game/meta/RewardsBarUI.h"
#include "game/modes/AllStarArenaManager.h"
#include "game/modes/MinigameCalendarController.h"
#include "game/modes/TreasureIslandManager.h"
#include "game/partner/PartnerEventManager.h"
#include "game/play/LevelReports.h"
#include "game/shop/SuperRVManager.h"
#include "game/shop/TimedEOLOfferManager.h"

// What each feature hears of the end of a level. One that fails keeps no other from its share.
namespace quillmoor {

using Missions = MissionObjectivesController;

namespace {

void ReportToMissions(const LevelLoader& level, bool isHard) {
  Missions::OnObjectiveProgress(ObjectiveIDEnum::ReachLevel, level.LevelNumber() + 1, true);
  if (isHard) Missions::OnObjectiveProgress(ObjectiveIDEnum::WinHardLevels, 1, false);
  if (level.lossesSoft.total() == 0) {
    Missions::OnObjectiveProgress(ObjectiveIDEnum::WinLevelsFirstTry, 1, false);
  }
  Missions::LevelFinish(true);
}

void CollectPartnerTokens(const LevelLoader& level, bool isHard) {
  if (!PartnerEventManager::IsCanCollectToken()) return;
  const PartnerEventRemoteConfig& config = RemoteConfigsLoader::partnerEventRemoteConfig;
  const int tokens = level.ContainsSuperHardStage() ? config.tokensSuperHardLevel
                     : isHard                       ? config.tokensHardLevel
                                                    : config.tokensRegularLevel;
  PlayerProfile& profile = PlayerProfile::Instance();
  profile.SetPartnerEventTokensToCollect(profile.partnerEventData().tokensToCollect + tokens);
}

}  // namespace

void LevelReports::TellFeaturesOfWin() {
  if (GameFlowManager::Instance()->IsInBusCalendar()) return TellCalendarOfWin();
  const LevelLoader& level = *LevelLoader::Instance();
  const bool isArena = GameFlowManager::Instance()->IsInAllStarArena();
  const bool isHard = level.ContainsHardStage() || isArena;
  Guarded::Run("The grade of the player",
               [] { PlayerProfile::Instance().dynamicDifficultyController->ReportWin(); });
  Guarded::Run("Events after a win", [isHard] { LiveOpManager::ReportWin(isHard); });
  Guarded::Run("The season pass after a win",
               [] { SeasonPassManager::AddLevelCurrency(PlacementType::LevelComplete); });
  Guarded::Run("Partner tokens after a win", [&] { CollectPartnerTokens(level, isHard); });
  Guarded::Run("Missions after a win", [&] { ReportToMissions(level, isHard); });
  Guarded::Run("The arena after a win", [&] { AllStarArenaManager::OnCompleteLevel(isArena, isHard); });
  Guarded::Run("The lucky attempt after a win", [] { LuckyAttemptController::LevelFinish(true); });
  Guarded::Run("Cards after a win", &CollectionsManager::ReportGameLevelWin);
  Guarded::Run("The bar of rewards after a win", &RewardsBarUI::ReportWin);
  Guarded::Run("The video that pays more", &SuperRVManager::OnLevelCompleted);
  LevelAnalytics::GetCurrentLevelAnalytics().FinishLevel(true);
  if (isArena) return;
  Guarded::Run("The treasure island after a win",
               [isHard] { TreasureIslandManager::ProgressionGameWin(isHard); });
  Guarded::Run("The magic wand after a win", &MagicWandController::ReportWin);
}

void LevelReports::TellCalendarOfWin() {
  Guarded::Run("The calendar after a win", [] { MinigameCalendarController::OnLevelCompleted(true); });
  Guarded::Run("Missions after a win", [] {
    Missions::OnObjectiveProgress(ObjectiveIDEnum::WinBusLevels, 1, false);
    Missions::LevelFinish(true);
  });
}

void LevelReports::TellFeaturesOfLoss() {
  const bool isCalendar = GameFlowManager::Instance()->IsInBusCalendar();
  Guarded::Run("The grade of the player",
               [] { PlayerProfile::Instance().dynamicDifficultyController->ReportLoss(); });
  Guarded::Run("Events after a loss", &LiveOpManager::ReportLoss);
  Guarded::Run("The offer after a loss", &TimedEOLOfferManager::ReportLoss);
  if (isCalendar) {
    Guarded::Run("The calendar after a loss", [] { MinigameCalendarController::OnLevelCompleted(false); });
  } else {
    Guarded::Run("The video that pays more", &SuperRVManager::OnLevelCompleted);
  }
}

}  // namespace quillmoor
