#include "game/board/zones/ZoneManager.h"

#include <algorithm>

#include "engine/content/Catalogue.h"
#include "game/board/level/LevelLoader.h"
#include "game/data/PlayerProfile.h"
#include "game/data/config/RemoteConfigsLoader.h"
#include "game/data/config/meta/DioramaRemoteConfig.h"
#include "game/meta/island/DioramaManager.h"
#include "game/modes/treasure/TreasureIslandManager.h"

namespace quillmoor {

COMPONENT(ZoneManager, engine::Component, hardZone, superHardZone, busCalendarZone, allStarArenaZone,
          treasureIslandZone, allDioramas, numberedDioramas, numberedDiorama, comingSoonDiorama)

void ZoneManager::SetDioramasFromRemoteConfig() {
  _zoneDataDioramas = engine::Catalogue::WithLabel(allDioramas);
  const auto authored = std::max<int64_t>(std::ssize(_zoneDataDioramas), 1);
  const int64_t wanted = int64_t{RemoteConfigsLoader::dioramaRemoteConfig.LastDioramaIndex} + 1;
  _zoneDataDioramas.resize(static_cast<size_t>(std::clamp(wanted, int64_t{1}, authored)));
  DioramaManager::DioramaCount = static_cast<int>(_zoneDataDioramas.size());
}

const ZoneDataDiorama& ZoneManager::LoadDiorama(const std::string& address) {
  auto& zone = _loadedDioramas[address];
  if (!zone) zone = ZoneDataDiorama::Load(address);
  if (!zone) zone = std::make_shared<ZoneDataDiorama>();
  return *zone;
}

const ZoneDataDiorama& ZoneManager::PlayableZone(int index) {
  if (_zoneDataDioramas.empty()) SetDioramasFromRemoteConfig();
  return LoadDiorama(_zoneDataDioramas[static_cast<size_t>(std::max(index, 0)) % _zoneDataDioramas.size()]);
}

const ZoneDataDiorama& ZoneManager::NumberedZone(int index) {
  const std::vector<std::string> zones = engine::Catalogue::WithLabel(numberedDioramas);
  return zones.empty() ? PlayableZone(index) : LoadDiorama(zones[static_cast<size_t>(index) % zones.size()]);
}

int ZoneManager::GetComingSoonIndex() {
  return RemoteConfigsLoader::dioramaRemoteConfig.UseNumberedDiorama ? DioramaManager::LastNumberedIndex + 1
                                                                     : DioramaManager::DioramaCount;
}

const std::string& ZoneManager::SpecialZone() const {
  static const std::string none;
  const engine::Ref<LevelLoader> level = LevelLoader::Instance();
  if (level && level->IsBusCalendarLevel) return busCalendarZone;
  if (level && level->IsAllStarLevel) return allStarArenaZone;
  if (TreasureIslandManager::IsTreasureIslandLevel()) return treasureIslandZone;
  if (level && level->ContainsHardStage()) return hardZone;
  return level && level->ContainsSuperHardStage() ? superHardZone : none;
}

ZoneDataDiorama ZoneManager::GetCurrZoneDataDiorama(bool loop) {
  const int zone = DioramaManager::GetZoneNum();
  const std::string& special = SpecialZone();
  ZoneDataDiorama look = special.empty() ? PlayableZone(zone) : LoadDiorama(special);
  look.diorama = PlayableZone(zone).diorama;
  if (zone < DioramaManager::DioramaCount) return look;

  if (!RemoteConfigsLoader::dioramaRemoteConfig.UseNumberedDiorama) {
    if (!loop) look.diorama = comingSoonDiorama;
    return look;
  }
  if (zone >= GetComingSoonIndex()) {
    look.diorama = comingSoonDiorama;
    return look;
  }
  const bool isHard = &special == &hardZone || &special == &superHardZone;
  if (!isHard) look = NumberedZone(zone);
  look.diorama = numberedDiorama;
  return look;
}

ZoneDataDiorama ZoneManager::GetStageAppearance(bool isBusStage) {
  ZoneDataDiorama look = GetCurrZoneDataDiorama(true);
  if (!isBusStage) return look;
  const ZoneDataDiorama& buses = LoadDiorama(busCalendarZone);
  look.wallMaterialOLD = buses.wallMaterialOLD;
  look.wallMaterial2OLD = buses.wallMaterial2OLD;
  return look;
}

ZoneData ZoneManager::GetCurrZoneData() {
  const ZoneDataDiorama& zone = PlayableZone(PlayerProfile::Instance().levelData().levelNum);
  return {zone.wallMaterialOLD, zone.platformMat};
}

ZoneDataDiorama ZoneManager::GetZoneDataDiorama(int index) {
  ZoneDataDiorama look = PlayableZone(index);
  if (index < DioramaManager::DioramaCount) return look;
  if (index >= GetComingSoonIndex()) {
    look.diorama = comingSoonDiorama;
    return look;
  }
  look = NumberedZone(index);
  look.diorama = numberedDiorama;
  return look;
}

}  // namespace quillmoor
