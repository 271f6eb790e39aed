#pragma once

#include <array>
#include <functional>
#include <vector>

#include "engine/Random.h"
#include "engine/Scene.h"

namespace quillmoor {

class Block;
class GridItem;

/// Plays a level by itself, tap after tap, by a few rules that an attentive player follows.
class AIPlayer : public engine::Component {
  WIRED
 public:
  enum class MoveType : uint8_t { noPossibleMove, block, pipeblock, powerUp };
  /// It plays the whole game by itself: ads and waits for a finger are left out.
  static inline bool aiBotPlaying = false;
  /// Of a hundred taps, so many are blind.
  int slips = 0;

  /// The same seed plays the same board in the same way.
  void Begin(int playSeed) {
    _random = engine::SeededRandom(playSeed);
    _nbMoves = 0;
  }
  MoveType PlayOneMove();
  int nbMoves() const { return _nbMoves; }

 private:
  static constexpr int kColours = 10;
  using Blocks = std::vector<engine::Ref<Block>>;

  engine::Ref<Block> ChooseForBus() const;
  /// The first one that still lacks passengers when all who wait in the tray have got on.
  int ColourForBus() const;
  /// Only when its steps run out.
  engine::Ref<Block> ChooseForBomb() const;
  /// The fewest blocks that have to go before something is free, and the first of them.
  struct Way {
    engine::Ref<Block> first;
    int blocks = 0;
  };
  Way FindWay(const std::function<bool(const GridItem&)>& isWanted) const;
  engine::Ref<Block> ChooseByColour();
  engine::Ref<Block> ChooseBlindly();
  int ColourToFinish() const;
  int ColourToCollect();
  const Blocks& ListOf(int colour) const;
  int ColourThatFreesMost(const std::vector<int>& colours);
  int WorthOf(const Block& block) const;
  engine::Ref<Block> PickBest(const Blocks& blocks);
  int PickOne(const std::vector<int>& colours);
  engine::Ref<Block> PickOne(const Blocks& blocks);
  void Look();

  std::array<Blocks, kColours> _onBoard, _aside;
  std::array<int, kColours> _inTray{};
  int _nbMoves = 0;
  engine::SeededRandom _random{0};
};

}  // namespace quillmoor
