#pragma once

#include <vector>

#include "engine/Scene.h"
#include "game/core/audio/AudioEvent.h"

namespace quillmoor {

class Block;
class GridItem;
class Tray;

/// Pulls blocks of one colour out of wherever they are: three that merge, or as many as the waiting bus has
/// free seats.
class MagnetBoosterManager : public engine::Component {
  WIRED
 public:
  /// Where a block comes from.
  enum class MagnetReach : uint8_t {
    Active = 0,
    Barrel = 1,
    Pipe = 2,
    Pinata = 3,
    SecondTray = 4,
    Tray = 5,
    Ice = 6
  };
  /// One block. The item is the block itself, or what hides it; one that hides several may be named as often.
  struct MagnetBoosterData {
    MagnetReach reach;
    engine::Ref<GridItem> item;
  };
  using Finds = std::vector<MagnetBoosterData>;

  /// It would find enough blocks of some colour.
  bool CanPull() const;
  /// Runs until `Grid::EndMagnet`, which it calls on every way out.
  void Magnetize(bool magicWand);

  /// Preferably one that the tray waits for.
  int FindRandomColor() const;
  /// Exactly so many, the tray's first, or none at all.
  static Finds FindRandomBlocksByColor(int color, int amount);

 private:
  engine::Task<> Run(bool magicWand);
  engine::Task<> ClearBlocksFromMagnet(Finds finds, int color, engine::Vector3 gather);
  engine::Task<> SendBlocksToFirstBus(Finds finds, int color);
  engine::Task<> PullAndMerge(engine::Ref<Block> block, engine::Vector3 gather, int order, bool isFake);
  engine::Task<> SendBlockToFirstBus(engine::Ref<Block> block, engine::Vector3 seat);
  engine::Task<> Lift(engine::Ref<Block> block, engine::Vector3 goal);
  /// Takes it out of what holds it. Only pipes and pinatas give a block that is not on the board's lists.
  static Block& TakeOut(const MagnetBoosterData& find, int color);
  static Block& SetupFakeBlock(engine::SceneObject& from, int color);
  static void RemoveBlockFromGrid(Block& block);
  static void RemoveBlockFromTray(Tray& tray, Block& block);
  void OnMagnetComplete();

  AudioEvent audioEventBlocksMatch;
  std::string _magnet;  // the template that appears over the blocks
};

}  // namespace quillmoor
