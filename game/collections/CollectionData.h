#pragma once

#include <cstdint>
#include <vector>

namespace quillmoor {

struct CollectionCardData {
  uint32_t Uid = 0;
};

struct CollectionSetData {
  uint32_t Uid = 0;
  std::vector<CollectionCardData> Cards;
};

/// An album of cards, in sets.
class CollectionData {
 public:
  std::vector<CollectionSetData> Sets;
};

}  // namespace quillmoor
