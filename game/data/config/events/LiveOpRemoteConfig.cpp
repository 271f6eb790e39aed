#include "game/data/config/events/LiveOpRemoteConfig.h"

namespace quillmoor {

LiveOpRemoteConfig::LiveOpRemoteConfig() {
  json = engine::ToJson(LiveOpCalendarConfig{
      .blockRace = {{{"Tue", 0, 1440}, {"Thu", 0, 1440}, {"Sat", 0, 1440}}},
      .streakRace = {{{"Wed", 0, 1440}, {"Sun", 0, 1440}}},
      .piggyRace = {{{"Tue", 12, 3600}}},
      .firstTry = {{{"Mon", 6, 2520}, {"Thu", 6, 2520}}},
      .bombRace = {{{"Fri", 0, 5760}}},
      .gemHunt = {{{"Fri", 0, 4680}}},
  });
}

bool LiveOpRemoteConfig::IsEnabled(std::string_view remoteConfig) const {
  const auto [type, value] = Fields().Find(const_cast<LiveOpRemoteConfig*>(this), remoteConfig);
  return type && type->kind == engine::ValueKind::Bool && *static_cast<const bool*>(value);
}

}  // namespace quillmoor
