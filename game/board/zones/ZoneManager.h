#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "game/board/zones/ZoneData.h"
#include "game/board/zones/ZoneDataDiorama.h"
#include "game/core/SingletonBehaviour.h"

namespace quillmoor {

/// Tells how the current level looks: by the zone that the player has reached, and by what makes it special.
class ZoneManager : public SingletonBehaviour<ZoneManager> {
  WIRED
 public:
  /// The publisher says how many of the islands are in play.
  void SetDioramasFromRemoteConfig();

  /// With `loop`, boards beyond the last zone begin again with the first one's look; without it, their island
  /// is the one that says "coming soon".
  ZoneDataDiorama GetCurrZoneDataDiorama(bool loop);
  /// The same for one stage of the level: the walls of a bus stage look alike wherever the player is.
  ZoneDataDiorama GetStageLook(bool isBusStage);
  ZoneDataDiorama GetZoneDataDiorama(int index);
  /// The zones' colours take turns from level to level.
  ZoneData GetCurrZoneData();
  /// The first zone without an island.
  static int GetComingSoonIndex();

 protected:
  void Start() override { SetDioramasFromRemoteConfig(); }

 private:
  const ZoneDataDiorama& LoadDiorama(const std::string& address);
  const ZoneDataDiorama& PlayableZone(int index);
  /// After the last zone of its own, the looks take turns.
  const ZoneDataDiorama& NumberedZone(int index);
  /// The look of the level's kind; empty for an ordinary one.
  const std::string& SpecialZone() const;

  std::string hardZone = "zones/hard", superHardZone = "zones/super-hard", busCalendarZone = "zones/bus",
              allStarArenaZone = "zones/arena", treasureIslandZone = "zones/treasure";
  /// The files with this label are the zones, in their order.
  std::string allDioramas = "dioramas", numberedDioramas = "numbered-dioramas";
  /// The islands after the last one of a zone's own.
  std::string numberedDiorama = "islands/numbered", comingSoonDiorama = "islands/coming-soon";
  std::vector<std::string> _zoneDataDioramas;
  std::map<std::string, std::shared_ptr<const ZoneDataDiorama>> _loadedDioramas;
};

}  // namespace quillmoor
