#include "game/levels/LevelLosses.h"

#include <algorithm>
#include <numeric>

#include "engine/Format.h"
#include "game/core/SavedFiles.h"
#include "game/data/PlayerProfile.h"
#include "game/events/firsttry/LOFirstTry.h"

namespace quillmoor {

namespace {
constexpr int kSavedStages = 3;

std::string StageKey(int stage) {
  return engine::Format("stage.{}", stage);
}
}  // namespace

std::string LevelLosses::Key(const std::string& name) const {
  return (_kind == Kind::Soft ? "attempts." : "attempts.hard.") + name;
}

void LevelLosses::Load() {
  const engine::Preferences& saved = SavedFiles::Preferences();
  const int currentLevel = PlayerProfile::Instance().levelData().levelNum;
  Reset();
  _levelIndex = saved.GetInt(Key("level"), currentLevel);
  _stageIndex = saved.GetInt(Key("stage.active"), -1);
  for (int stage = 0; stage < kSavedStages; ++stage) SetLosses(stage, saved.GetInt(Key(StageKey(stage))));
  if (_levelIndex == currentLevel && _stageIndex >= 0 && !IsAbandonedStageIgnored()) AddLoss(_stageIndex);
}

bool LevelLosses::IsAbandonedStageIgnored() const {
  return _kind == Kind::Soft && LOFirstTry::IsWaitingForFirstLevel();
}

void LevelLosses::PrepareForLevel(int levelIndex) {
  if (_levelIndex == levelIndex) return;
  _levelIndex = levelIndex;
  ClearLosses();
}

void LevelLosses::Save() const {
  engine::Preferences& saved = SavedFiles::Preferences();
  saved.SetInt(Key("level"), _levelIndex);
  saved.SetInt(Key("stage.active"), _stageIndex);
  for (int stage = 0; stage < kSavedStages; ++stage) saved.SetInt(Key(StageKey(stage)), GetLosses(stage));
}

int LevelLosses::GetLosses(int stage) const {
  return stage >= 0 && stage < std::ssize(_stages) ? _stages[static_cast<size_t>(stage)] : 0;
}

int LevelLosses::total() const {
  return std::accumulate(_stages.begin(), _stages.end(), 0);
}

void LevelLosses::SetLosses(int stage, int losses) {
  constexpr int kMaxStages = 100;
  if (stage < 0 || stage >= kMaxStages) return;
  if (stage >= std::ssize(_stages)) _stages.resize(static_cast<size_t>(stage) + 1);
  _stages[static_cast<size_t>(stage)] = std::max(losses, 0);
}

void LevelLosses::AddLoss(int stage) {
  _stageIndexLost = std::exchange(_stageIndex, -1);
  SetLosses(stage, GetLosses(stage) + 1);
  Save();
}

void LevelLosses::RemoveLoss(int stage) {
  SetLosses(stage, GetLosses(stage) - 1);
  Save();
}

void LevelLosses::SetActiveStage(int stageIndex) {
  _stageIndex = stageIndex;
  Save();
}

void LevelLosses::Reset() {
  _levelIndex = 0;
  _stageIndex = _stageIndexLost = -1;
  ClearLosses();
}

}  // namespace quillmoor
