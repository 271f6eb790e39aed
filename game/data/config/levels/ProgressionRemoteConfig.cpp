#include "game/data/config/levels/ProgressionRemoteConfig.h"

#include <algorithm>

namespace quillmoor {

void ProgressionRemoteConfig::Initialize() {
  diffTemplate.clear();
  for (const std::string& name : winStreakLoopLevelsTemplate)
    diffTemplate.push_back(
        engine::FromName<EDesignerDifficulty>(name).value_or(EDesignerDifficulty::Unknown));
}

EDesignerDifficulty ProgressionRemoteConfig::GetNextDifficulty(int index) const {
  if (diffTemplate.empty()) return EDesignerDifficulty::Unknown;
  return diffTemplate[static_cast<size_t>(std::max(0, index)) % diffTemplate.size()];
}

}  // namespace quillmoor
