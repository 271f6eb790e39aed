#pragma once

namespace server {
class GameServer;
}

namespace quillmoor {

/// Players from all over the world on the local game server, so that its boards are not empty.
class WorldPlayers {
 public:
  /// The best one has passed the highest level; each of the others is some levels behind. A few have no name
  /// yet, and some never chose a look.
  static void Register(server::GameServer& server, int count, int highestLevel);
};

}  // namespace quillmoor
