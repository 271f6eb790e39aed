#include "game/meta/missions/ActiveObjective.h"

#include "engine/Format.h"
#include "game/core/localization/Localization.h"
#include "game/data/PlayerProfile.h"
#include "game/data/config/RemoteConfigsLoader.h"
#include "game/data/config/meta/MissionsRemoteConfig.h"
#include "game/meta/missions/MissionFunnel.h"
#include "game/meta/missions/ObjectiveKinds.h"
#include "game/meta/missions/ObjectiveReachLevel.h"

namespace quillmoor {

using Step = MissionFunnel::Step;

namespace {

std::shared_ptr<ActiveObjective> Make(ActiveObjective::Definition objective, const ActivatedObjective& record,
                                      bool isSeen) {
  if (objective->id == ObjectiveIDEnum::ReachLevel)
    return std::make_shared<ObjectiveReachLevel>(std::move(objective), record, isSeen);
  return std::make_shared<ActiveObjective>(std::move(objective), record, isSeen);
}

}  // namespace

std::shared_ptr<ActiveObjective> ActiveObjective::Begin(Definition objective, int requiredAmount,
                                                        ObjectiveDifficultyEnum difficulty) {
  ActivatedObjective record{.objectiveId = objective->id, .requiredAmount = requiredAmount};
  record.objectiveDifficulty = difficulty;
  ObjectiveKinds::ChooseTarget(record, true);
  auto made = Make(std::move(objective), record, false);
  MissionFunnel::Track(Step::Assignment, *made);
  if (made->IsCompleted()) MissionFunnel::Track(Step::Completion, *made);
  return made;
}

std::shared_ptr<ActiveObjective> ActiveObjective::Restore(Definition objective,
                                                          const ActivatedObjective& record) {
  ActivatedObjective now = record;
  ObjectiveKinds::ChooseTarget(now, false);
  return Make(std::move(objective), now, true);
}

int ActiveObjective::RewardAmount() const {
  return RemoteConfigsLoader::missionsRemoteConfig.defaultBlocksPerObjective;
}

std::string ActiveObjective::Description() const {
  const std::string one = _objective->title + ".One";
  const bool isOne = RequiredAmountShown() == 1 && Localization::KeyExist(one);
  return engine::Format(Localization::GetTranslation(isOne ? one : _objective->title), RequiredAmountShown());
}

void ActiveObjective::ProgressObjective(int progressAmount, bool isTotalAmount) {
  if (IsCompleted()) return;
  _isTotalAmount = isTotalAmount;
  if (IsCoreObjective()) {
    _unclaimedProgress = isTotalAmount ? progressAmount : _unclaimedProgress + progressAmount;
    return;
  }
  _oldProgress = _record.currentAmount;
  CountTo(isTotalAmount ? progressAmount : _record.currentAmount + progressAmount);
}

void ActiveObjective::ApplyProgress() {
  if (IsCompleted()) return;
  _lastClaimedAmount = std::exchange(_unclaimedProgress, 0);
  CountTo(_isTotalAmount ? _lastClaimedAmount : _record.currentAmount + _lastClaimedAmount);
}

void ActiveObjective::AddProgress(int amount) {
  if (!IsCompleted() && amount > 0) CountTo(_record.currentAmount + amount);
}

void ActiveObjective::CountTo(int amount) {
  _record.currentAmount = amount;
  PlayerProfile::Instance().missionsData().UpdateObjective(*this);
  MissionFunnel::Track(Step::Progression, *this);
  if (IsCompleted()) MissionFunnel::Track(Step::Completion, *this);
}

void ActiveObjective::RewardClaimed() {
  _record.isRewardClaimed = true;
  PlayerProfile::Instance().missionsData().UpdateObjective(*this);
  MissionFunnel::Track(Step::Claim, *this);
}

}  // namespace quillmoor
