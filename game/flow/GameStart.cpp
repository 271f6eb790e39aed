#include "game/flow/GameStart.h"

#include "game/core/notifications/NotificationsManager.h"
#include "game/data/PlayerProfile.h"
#include "game/data/config/RemoteConfigsLoader.h"
#include "game/flow/NetworkManager.h"
#include "game/levels/progression/ProgressionManager.h"
#include "services/publisher/Tidewell.h"

namespace quillmoor {

using namespace engine;

Task<> GameStart::Run() {
  // The player can go on while a slow server signs in.
  NetworkManager::Instance()->StartOakmereServer().Forget();
  co_await services::Tidewell::TheConfiguration()->Fetch();
  RemoteConfigsLoader::InitializeAll();
  NetworkManager::Instance()->InitStorage();
  co_await PlayerProfile::Instance().Setup();
  NotificationsManager::Initialize();
  co_await ProgressionManager::Instance()->Init();
  Scenes::Load("GameScene");
}

}  // namespace quillmoor
