#include "game/meta/missions/MissionFunnel.h"

#include "engine/EnumNames.h"
#include "game/data/AnalyticsUtils.h"
#include "game/leagues/LeaguesManager.h"
#include "game/meta/island/DioramaManager.h"
#include "game/meta/missions/ActiveObjective.h"

namespace quillmoor {

using namespace engine;

namespace {

constexpr const char* kSteps[] = {"assignment", "progression", "completion", "claim"};
constexpr const char* kDifficulties[] = {"none", "super_easy", "easy", "medium", "hard", "super_hard"};

}  // namespace

void MissionFunnel::Track(Step step, const ActiveObjective& objective) {
  const int difficulty = static_cast<int>(objective.Record().objectiveDifficulty);
  const bool isKnown = difficulty >= 0 && difficulty < std::ssize(kDifficulties);
  const int position = static_cast<int>(step);
  services::EventProperties context{{"diorama_index", DioramaManager::GetZoneNumClamped()},
                                    {"leaguenum", static_cast<int>(LeaguesManager::GetCurrentLeague())},
                                    {"difficulty", kDifficulties[isKnown ? difficulty : 0]},
                                    {"difficultyNum", difficulty},
                                    {"tags", ToText(objective.Objective().TagFlags())},
                                    {"name", std::string(NameOf(objective.ObjectiveId()))},
                                    {"target", objective.Record().requiredAmount}};
  if (step == Step::Progression) context.emplace_back("status", objective.ClaimedProgress());
  AnalyticsUtils::TrackFunnel("mission_flow", kSteps[position - 1], position, std::move(context));
}

}  // namespace quillmoor
