#include "game/levels/MapManager.h"

#include "engine/content/Template.h"
#include "game/levels/MapData.h"

namespace quillmoor {

using namespace engine;

COMPONENT(NodeBase, Component, xCoordinate, yCoordinate)
COMPONENT(MapManager, Component, mapContainer)

void NodeBase::Init(int _x, int _y) {
  xCoordinate = _x;
  yCoordinate = _y;
}

void MapManager::Start() {
  if (mapData) Init();
}

void MapManager::Init() {
  const MatrixLayout& map = mapData->map;
  for (int row = 0; row < map.height(); ++row) {
    for (int column = 0; column < map.width(); ++column) {
      const std::string& kind = map.NameOf(*map.GetTile(column, row));
      const std::string look = kind.starts_with("Block") ? "board/block" : "cells/GridSpot" + kind;
      SceneObject& node = Template::Load(look)->MakeCopy(mapContainer);
      node.Transform().SetPosition(Vector3(row, 0, column));
      node.Add<NodeBase>().Init(row, column);
      node.SetActive(true);
    }
  }
}

}  // namespace quillmoor
