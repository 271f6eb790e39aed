#pragma once

#include <bit>

#include "game/data/config/meta/CollectionsRemoteConfig.h"

namespace quillmoor {

/// Counts with rarities. Each is one bit, so that a slot of a pack can accept several: its index is the place
/// of that bit, and lists by rarity are counted by it.
class CardRarities {
 public:
  static constexpr int CardRaritiesAmount = 5;
  static constexpr CardRarity LowestRarity = CardRarity::Common;
  static constexpr CardRarity HighestRarity{1 << (CardRaritiesAmount - 1)};

  /// -1 for none and for several at once.
  static constexpr int GetRarityIndex(CardRarity rarity) {
    const unsigned bits = Bits(rarity);
    return std::has_single_bit(bits) && bits <= kAll ? std::countr_zero(bits) : -1;
  }
  static constexpr CardRarity GetRarityByIndex(int index) {
    return index >= 0 && index < CardRaritiesAmount ? CardRarity{1 << index} : CardRarity::None;
  }
  static constexpr CardRarity GetHighestRarity(CardRarity mask) {
    return CardRarity(std::bit_floor(Bits(mask) & kAll));
  }
  static constexpr CardRarity GetLowestRarity(CardRarity mask) {
    const unsigned bits = Bits(mask) & kAll;
    return CardRarity(bits & -bits);
  }
  /// Whether all of the second are among the first.
  static constexpr bool IsRarityIsSet(CardRarity multipleRarities, CardRarity singleRarity) {
    return (Bits(singleRarity) & ~Bits(multipleRarities)) == 0;
  }
  /// What a card shows, and what it is worth in the star chest when the player has it already.
  static constexpr int CardRarityToStars(CardRarity rarity) { return GetRarityIndex(rarity) + 1; }

 private:
  static constexpr unsigned kAll = (1 << CardRaritiesAmount) - 1;
  static constexpr unsigned Bits(CardRarity rarity) { return static_cast<unsigned>(rarity); }
};

}  // namespace quillmoor
