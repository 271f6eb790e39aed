#include "game/data/StorageMergeHandler.h"

#include "engine/Log.h"
#include "game/data/GivenUpAccount.h"
#include "game/data/PlayerProfile.h"

namespace quillmoor {

std::string StorageMergeHandler::Merge(const std::string& dataType, const std::string& dataA,
                                       const std::string& dataB) {
  const BaseData* pattern = PlayerProfile::Instance().FindRecord(dataType);
  if (!pattern) {
    engine::Log::Warning("Merge implementation needed for " + dataType);
    return dataA;
  }
  const auto mine = pattern->New(), theirs = pattern->New();
  mine->OnLoaded(dataA);
  theirs->OnLoaded(dataB);
  mine->MergeWithOther(*theirs);
  return mine->ToJson();
}

std::string StorageMergeHandler::ChangeOver(const std::string& dataType, const std::string& kept,
                                            const std::string& givenUp) {
  return GivenUpAccount::Joined(dataType, kept, givenUp);
}

std::string StorageMergeHandler::Check(const std::string& dataType, const std::string& data) {
  const BaseData* pattern = PlayerProfile::Instance().FindRecord(dataType);
  return pattern ? pattern->Check(data) : "";
}

}  // namespace quillmoor
