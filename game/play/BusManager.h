#pragma once

#include <vector>

#include "engine/Scene.h"

namespace quillmoor {

class Block;
class Bus;
class Tray;
struct BusData;

/// A stage with buses: nothing merges in the tray, but each bus takes the blocks of its colour. The stage is
/// won when all of them have left.
class BusManager : public engine::Component {
  WIRED
 public:
  BusManager();
  ~BusManager() override;
  /// None outside a level.
  static engine::Ref<BusManager> Instance();

  const std::vector<engine::Ref<Bus>>& buses() const { return _buses; }
  int TotalBuses() const { return static_cast<int>(_buses.size()); }
  int CurrentBusIndex() const { return _currentBusIndex; }
  engine::Ref<Bus> GetCurrentBus() const;
  /// The first one with a free seat.
  engine::Ref<Bus> GetFirstActiveBus() const;

  // Called by the loader.
  void SetOffsetX(float offsetX);
  void Init();
  void ClearBuses();

  void StopMoveInNextBus();
  // After a move was taken back, in this order.
  void ClearBlocksFromBusses(const std::vector<engine::Ref<Block>>& blocks);
  void TryMoveBlocksOnBusInstant(std::vector<engine::Ref<Block>> blocks, const Block& excludeBlock);
  void CheckUndoBusses();

 protected:
  void Awake() override;
  void Update() override;

 private:
  void SetupBusesLine();
  void AssignRandomColors();
  void SpawnBuses();
  void CheckWin();
  void FillCurrentBus();
  void TryMoveBlocksOnBus();
  void CheckLose();
  bool RemainingValidGluedBlocks() const;
  bool IsAnimating() const;
  engine::Task<> NextBus();
  void MoveInNextBus();

  engine::Ref<engine::SceneObject> spawnPoint, nextPoint, currentPoint, driveOffPoint;
  engine::Ref<engine::SceneObject> _road{engine::Optional};
  std::vector<BusData> _busesLine;
  std::vector<engine::Ref<Bus>> _buses;
  engine::Ref<Tray> _tray{engine::Optional};
  int _currentBusIndex = 0;
  bool _busReadyToMove = false, _won = false, _isInit = false;
  engine::CancelSource _departing{*this};
};

}  // namespace quillmoor
