#pragma once

#include "engine/Scene.h"

namespace quillmoor {

class CameraLoader;
class MapData;
class ZoneDataDiorama;

/// The floor of a stage, the rim round it, and the paths from its gates to the tray.
class StageGround {
 public:
  /// Gives a piece of land its colour, and what grows there.
  static void Dress(const engine::SceneObject& land, const ZoneDataDiorama& zone);
  /// Below the board, whose origin is the middle of the back left cell. `trayPlace` is in the world.
  static void Build(const MapData& map, const ZoneDataDiorama& zone, engine::SceneObject& board,
                    engine::Vector3 trayPlace, const CameraLoader& camera);
};

}  // namespace quillmoor
