#pragma once

#include <string>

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

  // Blocks that the player sends off build the island, and count for events.
  static int BlockAmmo() { return 0; }
  static int BlockAmmoForEvents() { return 0; }
  static void ApplyAmmo() {}
  static void MultiplyAmmo(float) {}
  static void ClearAmmo() {}
  /// The island can be built on beside the level that was just won.
  static bool CanShowAfterLevel() { return false; }
  static void ShowAfterLevel() {}

  static int GetZoneNum() { return 0; }
  /// Blocks that the player has cleared become building material.
  static void AddAmmo(int) {}
  /// Null while there are no numbered islands.
  static const ZoneDataDiorama* getNumberedZoneData(int) { return nullptr; }
  // Templates.
  static std::string comingSoonPrefab() { return {}; }
  static std::string numberedDioramaPrefab() { return {}; }
};

}  // namespace quillmoor
