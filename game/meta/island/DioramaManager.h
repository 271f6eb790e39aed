#pragma once

#include <string>
#include <vector>

#include "engine/Scene.h"

namespace quillmoor {

class Diorama;

/// How far the player has come.
struct DioramaState {
  int zoneIndex = 0;
  int propIndex = 0;     // the building in work
  int propProgress = 0;  // blocks that are already in it
  bool operator==(const DioramaState&) const = default;
  std::string ToString() const;
};

/// How far the player has built the islands, and the blocks that build on. Islands are counted from 0. After
/// those with a shape of their own come numbered ones, and after the last of them the one that says "coming
/// soon".
class DioramaManager {
 public:
  static constexpr int LastNumberedIndex = 9998;
  static inline int DioramaCount = 1;

  using DioramaState = quillmoor::DioramaState;
  static DioramaState currentState();
  /// Before the level's blocks were poured: where the show beside the level begins.
  static DioramaState previousState() { return _previousState; }
  static void UpdatePreviousState() { _previousState = currentState(); }

  // Blocks of the running level. Without missions they build; with missions they count for races only, and
  // what builds comes from finished missions.
  static int BlockAmmo() { return _blockAmmo; }
  static int BlockAmmoForEvents() { return _blockAmmoForEvents; }
  static void AddAmmo(int blocks);
  static void UseAmmo(int blocks);
  static bool CanUseAmmo() { return _blockAmmo > 0; }
  static void ClearAmmo() { _blockAmmo = _blockAmmoForEvents = 0; }

  /// Puts blocks into the buildings, one after another and from island to island, and saves that before
  /// anything shows it. Answers which buildings are full now. `shown` is the player's island, if it stands
  /// somewhere.
  static std::vector<DioramaState> ApplyAmmo(int blocks, engine::Ref<Diorama> shown = {});
  static void ApplyAmmo() { ApplyAmmo(_blockAmmo); }
  /// After a video: more blocks for a won level, whose own were poured already. The show beside the level
  /// still begins before the first of both.
  static void PourMore(int blocks);
  /// The building in work is begun anew.
  static void ResetCurrentProp();
  static void ResetToFirstBuilding();
  static void SetState(DioramaState state);
  // For developers.
  /// Everything that shows the island begins there.
  static void DebugSetState(DioramaState state);
  static void SetAmmo(int blocks) { _blockAmmo = _blockAmmoForEvents = blocks; }

  /// A block has landed; true for the last one.
  static inline engine::Event<bool> OnBuild;

  static int GetZoneNum() { return currentState().zoneIndex; }
  static int GetZoneNumClamped();
  static bool HasDioramasAvailable();
  static bool OutOfDioramas() { return !HasDioramasAvailable(); }
  /// From 0 to 1: of the player's island.
  static float GetPercentageComplete();
  /// An island that is not shown, to be asked for its buildings.
  static Diorama& GetDioramaForIndex(int zone);
  /// "3. Sugarcrumb"; the player does not yet know what comes later.
  static std::string ZoneToString(int zone, bool includeNumber);

 private:
  static void BeginAnew(DioramaState state);
  static void ReportFinished(Diorama& island, int zone);

  static inline int _blockAmmo = 0, _blockAmmoForEvents = 0;
  static inline DioramaState _previousState;
};

}  // namespace quillmoor
