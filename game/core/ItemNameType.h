#pragma once

namespace quillmoor {

/// What analytics calls a thing that the player receives or spends.
enum class ItemNameType : int {
  Coin,
  BoosterShuffle,
  BoosterUndo,
  BoosterExtraSpace,
  Life,
  UnlimitedLives,
  Skipit,
  Trophy,
  RarivEzorCurrency,
  Skin,
  Accessory,
  BoosterMagnet,
  CollectionEventCurrency,
  DoubleCollect,
  CoOpTokens,
  GemHuntPickaxes,
  Blocks,
  Retry,
  ArenaTicket,
  PurchasableTray,
  UnlimitedBoosterShuffle,
  UnlimitedBoosterUndo,
  UnlimitedBoosterExtraSpace,
  UnlimitedBoosterMagnet
};

}  // namespace quillmoor
