#pragma once

#include <memory>

#include "game/core/SingletonBehaviour.h"
#include "services/server/OakmereServer.h"
#include "services/server/OakmereStorage.h"

namespace quillmoor {

/// Owns the line to the game server and the storage of the player's records for the whole run.
class NetworkManager : public SingletonBehaviour<NetworkManager> {
  WIRED
 public:
  /// Signs the player in.
  engine::Task<> StartOakmereServer();
  /// Call it before `PlayerProfile::Setup`, whether or not the player is signed in.
  void InitStorage();

  std::shared_ptr<services::OakmereServer> server;
  std::shared_ptr<services::OakmereStorage> storage;

 protected:
  void Awake() override;
  void OnDestroy() override;
};

}  // namespace quillmoor
