#include "game/data/config/meta/LeaguesRemoteConfig.h"

#include "game/data/config/RemoteConfigsLoader.h"
#include "game/data/config/meta/LeagueRemoteConfigs.h"

namespace quillmoor {

const LeagueBaseConfig* LeaguesRemoteConfig::GetSpecificLeagueConfig(League league) {
  switch (league) {
    case League::Bronze:
      return &RemoteConfigsLoader::LeagueBronzeRemoteConfig;
    case League::Silver:
      return &RemoteConfigsLoader::LeagueSilverRemoteConfig;
    case League::Gold:
      return &RemoteConfigsLoader::LeagueGoldRemoteConfig;
    case League::Emerald:
      return &RemoteConfigsLoader::LeagueEmeraldRemoteConfig;
    case League::Ruby:
      return &RemoteConfigsLoader::LeagueRubyRemoteConfig;
    case League::Diamond:
      return &RemoteConfigsLoader::LeagueDiamondRemoteConfig;
    case League::None:
      break;
  }
  return nullptr;
}

}  // namespace quillmoor
