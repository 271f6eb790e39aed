#include "game/data/records/OtherAlbumsData.h"

#include "game/data/PlayerProfile.h"

namespace quillmoor {

OtherAlbumsData& OtherAlbumsData::Instance() {
  return PlayerProfile::Instance().Get<OtherAlbumsData>();
}

void OtherAlbumsData::MergeWithOther(const BaseData& other) {
  const auto* copy = dynamic_cast<const OtherAlbumsData*>(&other);
  if (!copy) return;
  for (const CollectionsPlayerData& album : copy->albums.waiting) Put(album);
}

void OtherAlbumsData::Put(CollectionsPlayerData album) {
  if (const auto known = Take(album.currentCollectionUid)) album.MergeWithOther(*known);
  albums.Put(std::move(album));
}

std::optional<CollectionsPlayerData> OtherAlbumsData::Take(uint32_t albumUid) {
  return albums.Take(
      [albumUid](const CollectionsPlayerData& one) { return one.currentCollectionUid == albumUid; });
}

}  // namespace quillmoor
