#include "game/partner/menu/PartnerEventSection.h"

#include "game/data/server/NetworkManager.h"
#include "game/partner/PartnerEventManager.h"
#include "game/partner/remote/PartnerEventRemoteData.h"
#include "server/CollabEvent.pb.h"
#include "server/GameServer.h"

namespace quillmoor {

using namespace engine;

namespace {

void StartEvent(const std::string& look, int seconds) {
  const auto server = NetworkManager::FindServer();
  if (!server || !server->InnerServer())
    return Log::Warning(
        "This button works only with the server inside the game. "
        "For the server of ./play --serve, use ./play --event.");
  oakmere::api::TimingData timing;
  timing.set_end_delta_seconds(-seconds);
  oakmere::api::CollabEventConfig config;
  config.set_version(oakmere::api::CollabEventConfig::V2);
  config.set_skin_id(look);
  server->InnerServer()->StartCollabEvent(timing, config);
  PartnerEventManager::MainMenuSyncAsync().Forget();
}

}  // namespace

/// Starting an event ends the current one. The player gets its unclaimed rewards on the next visit to the
/// menu.
void PartnerEventSection::Build(services::DebugScreen& screen) {
  constexpr int kDay = 24 * 3600, kMinute = 60;
  screen.AddLabel([] {
    const auto event = PartnerEventManager::GetPartnerData();
    return event ? event->ToString() : "No event";
  });
  for (const auto& look : PartnerEventManager::GetAllEvents()) {
    const std::string& id = look->event_id;
    screen.AddButton(Format("Start {} for 5 days", look->displayName), [id] { StartEvent(id, 5 * kDay); });
    screen.AddButton(Format("Start {} for 3 minutes", look->displayName),
                     [id] { StartEvent(id, 3 * kMinute); });
  }
}

}  // namespace quillmoor
