#pragma once

#include <unistd.h>

#include "game/data/PlayerProfile.h"
#include "game/data/server/NetworkManager.h"
#include "services/publisher/Tidewell.h"

namespace quillmoor {

/// A player whose records have been read and are written, for tests of the running game.
class ReadyPlayer {
 public:
  explicit ReadyPlayer(engine::Loop& loop) {
    auto& object = engine::SceneObject::Create("NetworkManager");
    NetworkManager& network = object.Add<NetworkManager>();
    object.SetActive(true);
    network.StartOakmereServer().Forget();
    network.InitStorage();
    PlayerProfile::Instance().Setup().Forget();
    // The records may be there before the server has let the player in.
    const auto isReady = [&] {
      return PlayerProfile::Instance().dataInitialized && !network.server->IsCalling();
    };
    for (int frame = 0; frame < 20000 && !isReady(); ++frame) {
      usleep(100);
      // On a busy machine the server takes its time, and nobody may lose patience meanwhile.
      loop.Step(network.server->IsCalling() ? 0 : 0.01f);
    }
  }
  /// Before the loop ends.
  ~ReadyPlayer() {
    PlayerProfile::Forget();
    services::Tidewell::Clear();
  }
  ReadyPlayer(const ReadyPlayer&) = delete;
  ReadyPlayer& operator=(const ReadyPlayer&) = delete;
};

}  // namespace quillmoor
