#pragma once

#include <vector>

#include "engine/Scene.h"
#include "game/events/gemhunt/Gem.h"

namespace quillmoor {

class LOGemHunt;
class LOGemHuntGridCell;

/// Fills a room's bed with its earth and the gems below it. It stands in the middle of the bed.
class LOGemGridManager : public engine::Component {
  WIRED
 public:
  /// What has been dug before stays away, and gems that were found are not here any more.
  void GenerateGrid(const LOGemHunt& hunt, int room);

  using Cell = engine::Ref<LOGemHuntGridCell>;
  /// Row by row, from the back.
  const std::vector<Cell>& gridCells() const { return _cells; }
  /// By its number, from 1; none for one that this hunt does not have.
  engine::Ref<engine::SceneObject> SpawnedGem(int gem) const;

 private:
  engine::SceneObject& Put(engine::SceneObject& thing, GridPosition at, float height);

  float gridScale = 1;  // of a cell
  float _gemHeight = -0.05f;
  std::string _cell;  // the template of the earth
  GridPosition _size;
  std::vector<Cell> _cells;
  std::vector<engine::Ref<engine::SceneObject>> _gems;
};

}  // namespace quillmoor
