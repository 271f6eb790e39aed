#pragma once

#include <string>

#include "game/meta/missions/MissionObjectivesController.h"

namespace quillmoor {

class DioramaData;
class ZoneDataDiorama;

/// The island that the player builds. Switched off until it is built.
class DioramaManager {
 public:
  /// After the last island with a shape of its own come numbered ones, up to this zone.
  static constexpr int LastNumberedIndex = 9998;
  /// How many islands have a shape of their own.
  static inline int DioramaCount = 1;

  /// There is something left to build.
  static bool HasDioramasAvailable() { return false; }
  static void SetDataFromCloud(const DioramaData&) {}

  /// For tests, until it is built.
  static inline bool isSwitchedOn = false;

  // Blocks that the player sends off in a level build the island; with missions they count for those.
  static int BlockAmmo() { return isSwitchedOn ? _blockAmmo : 0; }
  static int BlockAmmoForEvents() { return isSwitchedOn ? _blockAmmoForEvents : 0; }
  static void AddAmmo(int blocks) {
    (MissionObjectivesController::IsEnabled() ? _blockAmmoForEvents : _blockAmmo) += blocks;
  }
  static void ApplyAmmo() {}
  static void MultiplyAmmo(float) {}
  static void ClearAmmo() { _blockAmmo = _blockAmmoForEvents = 0; }
  /// The island can be built on beside the level that was just won.
  static bool CanShowAfterLevel() { return false; }
  static void ShowAfterLevel() {}

  static int GetZoneNum() { return 0; }
  /// Null while there are no numbered islands.
  static const ZoneDataDiorama* getNumberedZoneData(int) { return nullptr; }
  // Templates.
  static std::string comingSoonPrefab() { return {}; }
  static std::string numberedDioramaPrefab() { return {}; }

 private:
  static inline int _blockAmmo = 0, _blockAmmoForEvents = 0;
};

}  // namespace quillmoor
