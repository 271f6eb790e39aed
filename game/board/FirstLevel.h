#pragma once

#include <map>
#include <set>

#include "engine/Scene.h"
#include "game/core/CellPlace.h"

namespace quillmoor {

class BlockFigure;

/// A small level to look at and to touch: blocks with a free way walk into the tray, three alike merge.
class FirstLevel : public engine::Component {
  WIRED
 public:
  void OpenSettings();
  void UseBooster(int which);
  /// What a tap on a cell does. False when nothing there can go.
  bool Tap(CellPlace place);

 protected:
  void Awake() override;
  void Update() override;

 private:
  struct Block {
    char colour;
    engine::Ref<BlockFigure> figure;
  };
  engine::Vector3 PlaceOf(CellPlace place) const;
  engine::Vector3 SlotPlace(size_t slot) const;
  void BuildCell(CellPlace place, char kind);
  void BuildTray();
  void BuildPaths();
  engine::Ref<BlockFigure> MakeBlock(char colour, engine::Vector3 place);
  engine::SceneObject& PutModel(const std::string& model, engine::Vector3 place);
  void ShowWhoCanGo();
  /// The free cells from this one to a gate, or nothing.
  std::vector<CellPlace> WayOut(CellPlace from) const;
  engine::Task<> WalkToTray(Block block, std::vector<CellPlace> way);
  void CloseRanks();
  void MergeThree();

  std::vector<std::string> _rows;
  std::vector<int> _gates;
  std::string _tray;
  engine::Ref<engine::SceneObject> _board;
  engine::Ref<engine::SceneObject> _settings{engine::Optional};
  std::map<CellPlace, Block> _blocks;
  std::set<CellPlace> _free;
  std::vector<Block> _slots;
};

}  // namespace quillmoor
