#include "game/levels/StageGround.h"

#include <set>

#include "engine/content/Template.h"
#include "engine/world/ModelView.h"
#include "game/board/BoardRim.h"
#include "game/levels/LevelLoader.h"
#include "game/levels/MapData.h"
#include "game/levels/zones/ZoneDataDiorama.h"

namespace quillmoor {

using namespace engine;

namespace {

SceneObject& Put(SceneObject& parent, const char* model, Vector3 place) {
  SceneObject& object = SceneObject::Create(model, parent);
  ModelView& view = object.Add<ModelView>();
  view.SetModel(model);
  view.castsShadow = false;
  object.Transform().SetLocalPosition(place);
  object.SetActive(true);
  return object;
}

/// The meadow around the board's shape.
bool IsBeyondRim(const MatrixLayout& layout, CellPlace cell) {
  const auto kindAt = [&](int column, int row) -> std::string {
    const bool isOnMap = column >= 0 && row >= 0 && column < layout.width() && row < layout.height();
    return isOnMap ? layout.NameOf(*layout.GetTile(column, row)) : "";
  };
  if (kindAt(cell.column, cell.row) != "Wall") return false;
  const auto isFloorless = [&](int right, int down) {
    const std::string kind = kindAt(cell.column + right, cell.row + down);
    return kind.empty() || kind == "Wall" || kind == "Exit";
  };
  return BoardRim::LiesBeyond({isFloorless(-1, -1), isFloorless(0, -1), isFloorless(1, -1), isFloorless(1, 0),
                               isFloorless(1, 1), isFloorless(0, 1), isFloorless(-1, 1), isFloorless(-1, 0)});
}

/// A column of stones with arrows, from the gate to the tray.
void BuildPath(SceneObject& ground, CellPlace gate, float end) {
  constexpr float kStone = 1.1f;
  const Vector3 start(gate.column, 0, static_cast<float>(gate.row) + 0.05f);
  for (int stone = 0; start.z + kStone * static_cast<float>(stone) < end; ++stone) {
    const Vector3 place = start + Vector3(0, 0, kStone * static_cast<float>(stone));
    Put(ground, "models/path", place);
    Put(ground, "models/path-arrow", place + Vector3(0, 0, stone % 2 == 0 ? 0.35f : -0.2f));
  }
}

/// Each stage brings the land around it, and takes it along.
void BuildLand(const MatrixLayout& layout, SceneObject& board) {
  SceneObject& land = Template::Load("lands/meadow")->Show(board);
  constexpr float kMiddle = 17.2f;
  const float middle = LevelLoader::GRID_SPACING * static_cast<float>(layout.width() - 1) / 2;
  const Vector3 depth(0, land.Transform().LocalPosition().y * LevelLoader::GRID_SPACING, kMiddle);
  land.Transform().SetLocalScale(LevelLoader::GRID_SPACING);
  land.Transform().SetPosition(Vector3(board.Transform().Position().x + middle, 0, 0) + depth);
}

}  // namespace

void StageGround::Build(const MapData& map, const ZoneDataDiorama& zone, SceneObject& board,
                        Vector3 trayPlace) {
  SceneObject& ground = SceneObject::Create("ground", board);
  // Models are one unit wide where cells are wider.
  ground.Transform().SetLocalScale(LevelLoader::GRID_SPACING);
  ground.SetActive(true);
  constexpr float kTrayDepth = 1.15f;
  const float trayEdge = ground.Transform().ToLocal(trayPlace).z - kTrayDepth;
  std::set<CellPlace> cells, gates;
  const MatrixLayout& layout = map.map;
  for (int row = 0; row < layout.height(); ++row) {
    for (int column = 0; column < layout.width(); ++column) {
      const std::string& kind = layout.NameOf(*layout.GetTile(column, row));
      if (IsBeyondRim(layout, {column, row})) continue;
      if (kind == "Exit") {
        gates.insert({column, row - 1});
        BuildPath(ground, {column, row}, trayEdge);
        continue;
      }
      cells.insert({column, row});
      Put(ground, (column + row) % 2 ? "models/floor-light" : "models/floor-dark", Vector3(column, 0, row));
    }
  }
  BuildLand(layout, board);
  BoardRim::Build(ground, Vector3(-0.5f, 0, -0.5f), cells, gates, zone.wallMaterialOLD);
}

}  // namespace quillmoor
