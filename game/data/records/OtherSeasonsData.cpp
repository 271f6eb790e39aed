#include "game/data/records/OtherSeasonsData.h"

#include <algorithm>

#include "game/data/PlayerProfile.h"

namespace quillmoor {

OtherSeasonsData& OtherSeasonsData::Instance() {
  const BaseData* record = PlayerProfile::Instance().FindRecord(kTypeName);
  return const_cast<OtherSeasonsData&>(dynamic_cast<const OtherSeasonsData&>(*record));
}

/// What one copy has crossed out is paid.
void OtherSeasonsData::MergeWithOther(const BaseData& other) {
  const auto* copy = dynamic_cast<const OtherSeasonsData*>(&other);
  if (!copy) return;
  isPassOwed |= copy->isPassOwed;
  for (const Season& theirs : copy->seasons) {
    Season* mine = Find(theirs.progress.id);
    if (!mine) {
      seasons.push_back(theirs);
      continue;
    }
    mine->progress.MergeWithOther(theirs.progress);
    mine->coinsPaid = std::max(mine->coinsPaid, theirs.coinsPaid);
    mine->isTold |= theirs.isTold;
  }
}

OtherSeasonsData::Season* OtherSeasonsData::Find(const std::string& seasonId) {
  const auto found =
      std::ranges::find_if(seasons, [&](const Season& one) { return one.progress.id == seasonId; });
  return found == seasons.end() ? nullptr : &*found;
}

void OtherSeasonsData::Put(const SeasonPassData& progress) {
  constexpr size_t kMost = 12;
  if (Season* former = Find(progress.id)) {
    former->progress = progress;
    former->isTold = false;
    return;
  }
  seasons.push_back({.progress = progress});
  if (seasons.size() > kMost) seasons.erase(seasons.begin());
}

}  // namespace quillmoor
