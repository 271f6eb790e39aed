#include "game/meta/missions/MissionObjective.h"

#include <algorithm>

namespace quillmoor {

bool MissionObjective::HasTag(ObjectiveTagsEnum tag) const {
  return std::ranges::find(tags, tag) != tags.end();
}

bool MissionObjective::SharesTagWith(const MissionObjective& other) const {
  return (TagFlags() & other.TagFlags()) != 0;
}

int MissionObjective::TagFlags() const {
  int flags = 0;
  for (const ObjectiveTagsEnum tag : tags) flags |= static_cast<int>(tag);
  return flags;
}

}  // namespace quillmoor
