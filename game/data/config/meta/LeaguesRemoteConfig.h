#pragma once

#include "engine/Fields.h"
#include "game/data/League.h"

namespace quillmoor {

class LeagueBaseConfig;

/// The weekly leagues.
class LeaguesRemoteConfig {
 public:
  bool leaguesEnabled = true;
  FIELDS(leaguesEnabled)

  /// Returns null for a player without a league.
  static const LeagueBaseConfig* GetSpecificLeagueConfig(League league);
};

}  // namespace quillmoor
