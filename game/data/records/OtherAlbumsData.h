#pragma once

#include "game/core/time/PutAside.h"
#include "game/data/records/CollectionsPlayerData.h"

namespace quillmoor {

/// Albums of cards that gave way to another one. One that a wrong clock has replaced goes on from here.
class OtherAlbumsData : public SavedRecord<OtherAlbumsData> {
 public:
  static constexpr const char* kTypeName = "OtherAlbumsData";
  /// The player's own.
  static OtherAlbumsData& Instance();

  void MergeWithOther(const BaseData& other) override;
  /// Does not write the record.
  void Put(CollectionsPlayerData album);
  std::optional<CollectionsPlayerData> TakeBack(uint32_t albumUid);

  PutAside<CollectionsPlayerData> albums;
  FIELDS(albums)
};

}  // namespace quillmoor
