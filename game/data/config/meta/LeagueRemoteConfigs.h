#pragma once

#include "game/data/config/meta/LeagueBaseConfig.h"

namespace quillmoor {

// One class for each league, because the publisher knows configurations by their class.
class LeagueBronzeRemoteConfig : public LeagueBaseConfig {};
class LeagueSilverRemoteConfig : public LeagueBaseConfig {};
class LeagueGoldRemoteConfig : public LeagueBaseConfig {};
class LeagueEmeraldRemoteConfig : public LeagueBaseConfig {};
class LeagueRubyRemoteConfig : public LeagueBaseConfig {};
class LeagueDiamondRemoteConfig : public LeagueBaseConfig {};

}  // namespace quillmoor
