#include "game/board/BoardRim.h"

#include <array>

#include "engine/world/ModelView.h"

namespace quillmoor {

using namespace engine;

namespace {

void Put(Ref<SceneObject> parent, Colour colour, const char* model, Vector3 place, int quarterTurns) {
  SceneObject& piece = SceneObject::Create(model, parent);
  ModelView& view = piece.Add<ModelView>();
  view.SetModel(model);
  view.colour = colour;
  piece.Transform().SetLocalPosition(place);
  piece.Transform().SetLocalAngles({0, 90.0f * static_cast<float>(quarterTurns), 0});
  piece.SetActive(true);
}

/// The cells round a grid point, from the back left one against the clock.
std::array<CellPlace, 4> Around(int column, int row) {
  return {{{column - 1, row - 1}, {column - 1, row}, {column, row}, {column, row - 1}}};
}

}  // namespace

void BoardRim::Build(Ref<SceneObject> parent, Vector3 corner, const std::set<CellPlace>& cells,
                     const std::set<CellPlace>& gates, Colour colour) {
  const auto put = [&](const char* model, Vector3 place, int quarterTurns = 0) {
    Put(parent, colour, model, place, quarterTurns);
  };
  std::set<CellPlace> points;
  for (const CellPlace& cell : cells) {
    for (int i = 0; i < 4; ++i) points.insert({cell.column + i % 2, cell.row + i / 2});
  }
  for (const CellPlace& point : points) {
    std::array<bool, 4> isInside{};
    int inside = 0, first = -1, outside = -1;
    const auto around = Around(point.column, point.row);
    for (int i = 0; i < 4; ++i) {
      isInside[i] = cells.contains(around[i]);
      inside += isInside[i] ? 1 : 0;
      (isInside[i] ? first : outside) = i;
    }
    const Vector3 place = corner + Vector3(point.column, 0, point.row);
    const bool isFront = !isInside[1] && !isInside[2];
    if (isFront && isInside[0] && isInside[3] && gates.contains(around[0]) && gates.contains(around[3])) {
      put("models/gate-post", place);
    } else if (isFront && isInside[0] && gates.contains(around[3])) {
      put("models/wall-end-left", place);
    } else if (isFront && isInside[3] && gates.contains(around[0])) {
      put("models/wall-end-right", place);
    } else if (isFront && inside == 1 && gates.contains(around[first])) {
      // The side wall ends at a gate in the corner.
      const bool isLeft = first == 3;
      put(isLeft ? "models/wall-end-left" : "models/wall-end-right", place, isLeft ? 3 : 1);
    } else if (inside == 1) {
      put("models/wall-outer", place, first);
    } else if (inside == 3) {
      put("models/wall-inner", place, outside - 2);
    } else if (inside == 2 && isInside[0] != isInside[2]) {
      for (int turn = 0; turn < 4; ++turn) {
        if (isInside[turn] && isInside[(turn + 3) % 4]) put("models/wall-straight", place, turn);
      }
    } else if (inside == 2) {
      put("models/wall-inner", place, isInside[0] ? 1 : 0);
      put("models/wall-inner", place, isInside[0] ? 3 : 2);
    }
  }
}

bool BoardRim::LiesBeyond(const std::array<bool, 8>& isFloorless) {
  for (size_t corner = 0; corner < 8; corner += 2) {
    if (isFloorless[(corner + 7) % 8] && isFloorless[corner] && isFloorless[corner + 1]) return true;
  }
  return false;
}

}  // namespace quillmoor
