#include "game/flow/NetworkManager.h"

#include <random>

#include "game/core/SavedFiles.h"
#include "game/data/StorageMergeHandler.h"

namespace quillmoor {

using namespace engine;

COMPONENT(NetworkManager, Component)

namespace {

std::string NewDeviceId() {
  std::random_device chance;
  std::string id;
  for (int i = 0; i < 4; ++i) id += ToText(chance()) + (i < 3 ? "-" : "");
  return id;
}

}  // namespace

void NetworkManager::Awake() {
  SingletonBehaviour::Awake();
  if (!IsInstance()) return;
  const std::string& folder = SavedFiles::Folder();
  server = MakeLiving<services::OakmereServer>(
      services::OakmereServer::Settings{.databaseFile = folder + "/server/game.db"});
  storage = MakeLiving<services::OakmereStorage>(folder);
}

Task<> NetworkManager::StartOakmereServer() {
  // The id by which the server knows this device again.
  constexpr const char* kKey = "deviceId";
  Preferences& preferences = SavedFiles::Preferences();
  if (!preferences.Has(kKey)) {
    preferences.SetText(kKey, NewDeviceId());
    preferences.Save();
  }
  Completion<> isStarted;
  server->StartServer(preferences.GetText(kKey));
  server->SubscribeOnInitFinishedEvent({*this, [isStarted]() mutable { isStarted.Complete(); }});
  co_await isStarted;
}

void NetworkManager::InitStorage() {
  storage->Init(*server, std::make_shared<StorageMergeHandler>());
}

void NetworkManager::OnDestroy() {
  if (server) server->StopServer();
}

}  // namespace quillmoor
