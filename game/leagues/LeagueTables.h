#pragma once

#include "engine/animation/Curve.h"
#include "game/leagues/LeagueSO.h"

namespace quillmoor {

/// Keeps the simulated players of each league in a file, and lets them score whenever somebody looks.
class LeagueTables {
 public:
  /// Fills the league's table from its file. What is missing, damaged or too short is drawn anew.
  static void ReadScores(LeagueSO& league, const engine::Curve& rates);
  static void WriteScores(LeagueSO& league);
  /// All begin with nothing at this moment. `rates` tells how keen a player is by the place in the table.
  static void MakeNewTable(const engine::DateTime& time, LeagueSO& league, const engine::Curve& rates);
  /// Up to now, or to the week's end.
  static void SimulateAllScores(LeagueSO& league);
  /// For developers: each time, all play on for so much longer.
  static inline float debugExtraHoursPerSim = 0;
};

}  // namespace quillmoor
