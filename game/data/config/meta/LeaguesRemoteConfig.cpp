#include "game/data/config/meta/LeaguesRemoteConfig.h"

#include "game/data/config/RemoteConfigsLoader.h"
#include "game/data/config/meta/LeagueRemoteConfigs.h"

namespace quillmoor {

const LeagueBaseConfig* LeaguesRemoteConfig::GetSpecificLeagueConfig(League league) {
  switch (league) {
    case League::Bronze:
      return &RemoteConfigsLoader::leagueBronzeRemoteConfig;
    case League::Silver:
      return &RemoteConfigsLoader::leagueSilverRemoteConfig;
    case League::Gold:
      return &RemoteConfigsLoader::leagueGoldRemoteConfig;
    case League::Emerald:
      return &RemoteConfigsLoader::leagueEmeraldRemoteConfig;
    case League::Ruby:
      return &RemoteConfigsLoader::leagueRubyRemoteConfig;
    case League::Diamond:
      return &RemoteConfigsLoader::leagueDiamondRemoteConfig;
    case League::None:
      break;
  }
  return nullptr;
}

}  // namespace quillmoor
